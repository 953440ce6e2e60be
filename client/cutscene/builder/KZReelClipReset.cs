/*
 * Holds the overrides in the order given, either added singly or replaced as a whole.
 */
using System.Collections.Generic;

namespace KZ;

/// <summary>What a script overrides in one actor group.</summary>
public sealed class KZReelClipReset
{
    public List<KZReelClipResetData> reelClipResetDataList { get; set; } = [];

    public void SetReelClipResetData(KZReelClipResetData[] data)
    {
        // The list itself stays, so references to it see the new content.
        reelClipResetDataList.Clear();
        reelClipResetDataList.AddRange(data);
    }

    public void AddReelClipResetData(KZReelClipResetData data) => reelClipResetDataList.Add(data);
}
