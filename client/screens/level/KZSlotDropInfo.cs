namespace KZ;

/// <summary>Tells an altar which stone was dropped on which of its slots.</summary>
public sealed record KZSlotDropInfo(string sPropId, int iSlotIndex);
