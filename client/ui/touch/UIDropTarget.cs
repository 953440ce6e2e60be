using System;
using Engine;
using Engine.Pointers;
using Engine.UI;

namespace KZ;

/// <summary>Base of the components on which the copy of a drag source can be dropped.</summary>
public abstract class UIDropTarget : ScriptComponent, IDrop
{
    /// <summary>Gets the object that was dragged, not its copy, and the drop data.</summary>
    public Action<SceneObject, object?>? onDrop;

    /// <summary>Whether the image on this object shows the one on the dragged object from then on.</summary>
    public bool autoReplaceDropImage = true;

    Image? _droppableImage;

    public virtual void OnDrop(PointerData data)
    {
        var dropped = data.Dragged;
        if (!KZContext.IsBeginDragGameObject || !dropped) return;
        if (autoReplaceDropImage) ShowImageOf(dropped);
        onDrop?.Invoke(dropped, GetDropData(dropped));
    }

    public virtual object? GetDropData(SceneObject dropGameObject) => null;

    protected override void EnableStep() => _droppableImage = Get<Image>();

    void ShowImageOf(SceneObject dropped)
    {
        var image = dropped.Get<Image>();
        if (!_droppableImage || !image || !image.Sprite) return;
        _droppableImage.OverrideSprite = image.Sprite;
        _droppableImage.Enabled = true;
        _droppableImage.Color = Color.White;
        _droppableImage.TakeNativeSize();
    }
}
