namespace Packer;

/// <summary>One thing wrong with the sources, at the line where it has to be mended.</summary>
public sealed record PackError(string File, int Line, string Reason)
{
    public override string ToString() => $"{File}:{Line}: {Reason}";
}
