namespace Packer;

/// <summary>One entry of the package. The hash tells whether a player's copy is current; for bundles it leaves out the leading bytes.</summary>
public sealed record PackedFile(string Name, int Size, uint Hash);
