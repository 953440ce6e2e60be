namespace Services;

/// <summary>A message as it was meant: plain and not deflated.</summary>
/// <param name="Serial">0 to 255; a reply has that of its request.</param>
/// <param name="Cipher">How it was received. Links choose for themselves how they send.</param>
public sealed record Frame(int Id, int Serial, byte[] Body, byte Cipher = 0);
