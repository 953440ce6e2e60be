using System.Collections.Generic;

namespace KZ;

/// <summary>The clips of one actor group. If a track has several, the first one is used.</summary>
public sealed class KZSkillReelDataActorClip
{
    /// <summary>Only scripts use it.</summary>
    public string? actorName { get; set; }

    public List<string> clipIds { get; set; } = [];

    public void SetClipIds(string[] ids)
    {
        clipIds.Clear();
        clipIds.AddRange(ids);
    }
}
