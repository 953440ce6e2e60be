using Engine;

/// <summary>Draws the particles on and below its object over other transparent things.</summary>
public sealed class EffectDepth : ScriptComponent
{
    const int TopOrder = 500;

    /// <summary>Whether <see cref="AddOffset"/> is added to each system's own order, in place of one high order for all.</summary>
    public bool IsRelative;

    public int AddOffset = 100;

    protected override void CreateStep()
    {
        foreach (var system in Object.GetAllBelow<ParticleSystem>())
        {
            var renderer = system.Get<ParticleRenderer>();
            if (renderer) renderer.SortingOrder = IsRelative ? renderer.SortingOrder + AddOffset : TopOrder;
        }
    }
}
