using Engine;
using Engine.UI;

namespace KZ;

/// <summary>An option of a <see cref="UIDragButton"/>: the template that its row names as icon, with the row's title.</summary>
public sealed class UIDragButtonCell : UIBaseCell
{
    SceneObject? _icon;

    /// <summary>Called by the template's drag event.</summary>
    [Message] public void OnButtonDrag() => SendUp("DragButton", data);

    protected override void UpdateView()
    {
        base.UpdateView();
        if (data is not SDLevelDragButton option) return;
        SceneObject.DestroyNow(_icon);
        _icon = EngineUtils.AddChild(Object, ResourcesLoad.LoadObject(option.Icon) as SceneObject);
        var title = _icon.GetBelow<Label>(inactive: true);
        if (title) title.Text = option.DragButtonTitle;
    }
}
