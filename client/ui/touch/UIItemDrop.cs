namespace KZ;

/// <summary>Takes what a <see cref="UIItemDrag"/> drags.</summary>
public class UIItemDrop : UIDropTarget;
