/*
 * Carries one list, which stays null until something fills it.
 */
using System.Collections.Generic;

namespace KZ;

/// <summary>The operator's notices.</summary>
public sealed class HUResponseOperationAnnouncement
{
    public List<KZAnnouncement>? notices;
}
