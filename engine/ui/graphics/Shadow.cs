using System;

namespace Engine.UI;

/// <summary>Draws a shifted, one-coloured copy beneath the graphic on the same object.</summary>
public class Shadow : MeshEffect
{
    [Saved] public Color Color { get; set => Set(ref field, value); } = new(0, 0, 0, 0.5f);

    [Saved] public Vector2 Distance { get; set => Set(ref field, value); } = new(1, -1);

    public override void Change(MeshBuilder mesh) => mesh.AddBeneath([Distance], Color);

    void Set<T>(ref T member, T value) where T : IEquatable<T>
    {
        if (member.Equals(value)) return;
        member = value;
        MarkGraphic();
    }
}
