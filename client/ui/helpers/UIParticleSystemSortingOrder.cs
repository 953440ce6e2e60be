using Engine;

namespace KZ;

/// <summary>Only stores its values. <see cref="UIRendererSortingOrder"/> changes orders.</summary>
public sealed class UIParticleSystemSortingOrder : ScriptComponent
{
    public enum Type { Absolute, Relative }

    public Type setType = Type.Relative;
    public int sortingOrder;
}
