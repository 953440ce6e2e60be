using System;
using Engine;
using Engine.Pointers;
using Engine.UI;

namespace KZ;

/// <summary>
/// Base of the components whose object can be dragged. The object stays where it is; a copy on the nearest canvas follows the pointer.
/// </summary>
public abstract class UIDragSource : ScriptComponent, IBeginDrag, IDrag, IEndDrag
{
    /// <summary>Whether the copy lies on the surface of what is under the pointer, which may be tilted, or on that of the canvas.</summary>
    public bool dragOnSurfaces;

    /// <summary>Gets the copy and the drag data.</summary>
    public Action<SceneObject, object?>? onBeginDrag;

    public Action? onEndDrag;
    public Vector3 draggableImageScale = new(1.05f, 1.05f, 1.05f);

    /// <summary>The copy and the surface on which it moves.</summary>
    RectTransform? _draggingRectTransform, _draggingPlane;

    /// <summary>True from the making of the copy to its removal, even if other code destroys the copy.</summary>
    internal bool IsDragging { get; private set; }

    /// <summary>The finger or mouse button that drags. Null while there is none, or when code has begun the drag.</summary>
    internal PointerData? Pointer { get; set; }

    public virtual void SetDragData(object? data) { }
    public virtual object? GetDragData() => null;

    public SceneObject? GetDragGameObject() => _draggingRectTransform ? _draggingRectTransform.Object : null;

    /// <summary>Makes the copy. Nothing happens outside a canvas, while there is a copy, and when nothing is set that could be copied.</summary>
    public void OnBeginDrag()
    {
        var canvas = GetAbove<Canvas>();
        if (IsDragging || !canvas) return;
        var copy = MakeCopy(canvas.Object);
        if (!copy) return;
        IsDragging = true;
        KZContext.AddCopy(copy);
        copy.Name = Object.Name;
        var rect = (RectTransform)copy.Transform;
        rect.Position = Transform.Position;
        rect.LocalScale = draggableImageScale;
        _draggingRectTransform = rect;
        _draggingPlane = (dragOnSurfaces ? Transform : canvas.Transform) as RectTransform;
        onBeginDrag?.Invoke(copy, GetDragData());
    }

    /// <summary>Takes the copy off the canvas.</summary>
    public void OnEndDrag()
    {
        Pointer = null;
        if (!IsDragging) return;
        IsDragging = false;
        EngineUtils.DestroyGameObject(GetDragGameObject());
        _draggingRectTransform = null;
        onEndDrag?.Invoke();
    }

    public virtual void OnBeginDrag(PointerData data)
    {
        if (!Takes(data)) return;
        Pointer = data;
        OnBeginDrag();
    }

    public virtual void OnDrag(PointerData data)
    {
        if (!IsDragging || !Follows(data)) return;
        // A button on the same object would otherwise be clicked where the copy is dropped.
        data.CanClick = false;
        if (dragOnSurfaces && data.Hovered && data.Hovered.Transform is RectTransform surface) _draggingPlane = surface;
        if (!_draggingRectTransform || !_draggingPlane) return;
        if (!RectTools.ToWorldPoint(_draggingPlane, data.Position, data.PressCamera, out var point)) return;
        _draggingRectTransform.Position = point;
        _draggingRectTransform.Rotation = _draggingPlane.Rotation;
    }

    public virtual void OnEndDrag(PointerData data)
    {
        if (Follows(data)) OnEndDrag();
    }

    /// <summary>A new last child of the canvas's object, on its layer. Null when nothing is set that could be copied.</summary>
    protected abstract SceneObject? MakeCopy(SceneObject canvas);

    protected override void DisableStep() => OnEndDrag();

    protected override void FocusStep(bool focused)
    {
        if (!focused) OnEndDrag();
    }

    internal bool Follows(PointerData data) => data.Button == KeyCode.MouseLeft && (Pointer is null || Pointer == data);

    /// <summary>False for another pointer than the one with the copy. That one then drags nothing, so its release isn't a drop.</summary>
    internal bool Takes(PointerData data)
    {
        if (!IsDragging || Follows(data)) return data.Button == KeyCode.MouseLeft;
        data.Dragged = null;
        return false;
    }
}
