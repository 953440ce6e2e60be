using Engine.Pointers;

namespace Engine.UI;

/// <summary>Changes the finished mesh of the graphic beside it.</summary>
public abstract class MeshEffect : UIComponent
{
    public abstract void Change(MeshBuilder mesh);

    /// <summary>To be called when its own settings have changed.</summary>
    protected void MarkGraphic()
    {
        if (Get<Graphic>() is var graphic && graphic) graphic.MarkVertices();
    }

    protected override void EnableStep() => MarkGraphic();
    protected override void DisableStep() => MarkGraphic();
}
