namespace KZ;

/// <summary>Takes what a <see cref="UIImageDrag"/> drags.</summary>
public class UIImageDrop : UIDropTarget;
