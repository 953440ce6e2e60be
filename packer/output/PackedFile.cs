namespace Packer;

/// <summary>One entry of the package. The hash tells whether a player's copy is current; a bundle's skips the leading bytes.</summary>
public sealed record PackedFile(string Name, int Size, uint Hash);
