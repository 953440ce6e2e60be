using System.Collections.Generic;

namespace KZ;

/// <summary>The combinations that were found at altars, each by its sum.</summary>
public sealed class KZLocalAltarComb : KZSerializable<KZLocalAltarComb>
{
    /// <summary>Null until the first combination is unlocked.</summary>
    public HashSet<int>? unlockedCombHs { get; set; }

    public void UnlockComb(int combSum)
    {
        (unlockedCombHs ??= []).Add(combSum);
        Save();
    }

    public bool Contains(int combSum) => unlockedCombHs?.Contains(combSum) ?? false;

    protected override void OnClear() => unlockedCombHs?.Clear();
}
