namespace Packer;

/// <summary>The folder of readable content and the package to make of it.</summary>
public sealed record PackOptions(string Source, string Output);
