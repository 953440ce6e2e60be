namespace KZ;

/// <summary>What makes a <see cref="ReelSimplePlayer"/> play.</summary>
public enum KZReelPlayerPhase
{
    /// <summary>That it is enabled.</summary>
    Enabled = 0,

    /// <summary>A tap or click on its box collider.</summary>
    Click = 1,

    /// <summary>A call of <see cref="ReelSimplePlayer.StartPlayReel"/>.</summary>
    Script = 2,
}
