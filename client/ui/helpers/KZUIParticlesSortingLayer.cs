using Engine;

namespace KZ;

/// <summary>Draws the particles on and below its object <see cref="addOrder"/> orders above the canvas that they lie on.</summary>
public sealed class KZUIParticlesSortingLayer : ScriptComponent
{
    public int addOrder;

    protected override void StartStep()
    {
        var canvas = GetAbove<Canvas>();
        if (!canvas) return;
        var order = canvas.DrawnBy.SortingOrder + addOrder;
        foreach (var particles in GetAllBelow<ParticleRenderer>()) particles.SortingOrder = order;
    }
}
