using System.Collections.Generic;

namespace KZ;

/// <summary>The notices about the game.</summary>
public sealed class HUResponseGameAnnouncement
{
    public List<KZGameAnnouncement>? notices;
}
