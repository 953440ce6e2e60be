namespace Engine.UI;

/// <summary>Outlines the graphic on the same object with four shifted, one-coloured copies beneath it.</summary>
public sealed class Outline : Shadow
{
    public override void Change(MeshBuilder mesh)
    {
        var (x, y) = (Distance.x, Distance.y);
        mesh.AddBeneath([new(x, y), new(x, -y), new(-x, y), new(-x, -y)], Color);
    }
}
