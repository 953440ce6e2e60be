namespace Engine.UI;

/// <summary>Draws the graphic beside it in one colour to all sides beneath itself.</summary>
public sealed class Outline : Shadow
{
    public override void Change(MeshBuilder mesh)
    {
        var (x, y) = (Distance.x, Distance.y);
        mesh.AddBeneath([new(x, y), new(x, -y), new(-x, y), new(-x, -y)], Color);
    }
}
