using Engine.Pointers;

namespace Engine.UI;

/// <summary>Changes the finished mesh of the graphic on the same object.</summary>
public abstract class MeshEffect : UIComponent
{
    public abstract void Change(MeshBuilder mesh);

    /// <summary>To be called when its own settings have changed.</summary>
    protected void MarkGraphic()
    {
        var graphic = Get<Graphic>();
        if (graphic) graphic.MarkVertices();
    }

    protected override void EnableStep() => MarkGraphic();
    protected override void DisableStep() => MarkGraphic();
}
