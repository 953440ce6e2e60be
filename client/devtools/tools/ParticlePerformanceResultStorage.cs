using System.Collections.Generic;
using Engine;

namespace KZ;

/// <summary>The results of a check of particle effects, as an asset. The game itself never uses it.</summary>
public sealed class ParticlePerformanceResultStorage : DataAsset
{
    public string m_txtWrtiePath = "Assets";

    [Saved] public List<string> checkingResult => field ??= [];
    [Saved] public List<string> m_particlesGUIDToCheck => field ??= [];
    [Saved] public List<string> m_particlesPath { get => field ??= []; set; }
}
