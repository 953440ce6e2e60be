using System.Collections.Generic;
using Engine;

namespace KZ;

/// <summary>The results of a check of particle effects, as an asset. The game itself never uses it.</summary>
public sealed class ParticlePerformanceResultStorage : DataAsset
{
    public string m_txtWrtiePath = "Assets";

    [Saved] public List<string> checkingResult { get => field ??= []; private set; }
    [Saved] public List<string> m_particlesGUIDToCheck { get => field ??= []; private set; }
    [Saved] public List<string> m_particlesPath { get => field ??= []; set; }
}
