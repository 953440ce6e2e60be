namespace Services;

/// <summary>How the server treats a connection. By default it behaves.</summary>
public sealed record LinkOptions
{
    /// <summary>For everything that is random.</summary>
    public int Seed { get; init; }

    /// <summary>Used once the client has shown with an enciphered frame of its own that it has the key.</summary>
    public ReplyCipher Cipher { get; init; }

    public Deflating Deflating { get; init; }

    /// <summary>Lets the output leave in pieces of random length: several frames at once or part of one.</summary>
    public bool CutsAndJoins { get; init; }

    /// <summary>Takes in what was sent so slowly that it piles up at the client.</summary>
    public bool ReadsSlowly { get; init; }

    /// <summary>Happens in place of the frame after <see cref="FaultAfter"/> others.</summary>
    public Fault Fault { get; init; }

    public int FaultAfter { get; init; }
}

public enum ReplyCipher { None = 0, RC4 = 7, ChaCha20 = 9, Mixed }

public enum Deflating { Never, Above64Bytes, Always }

public enum Fault
{
    None,
    CloseInOrder,
    CloseInsideFrame,
    Reset,
    FallSilent,
    WrongCrc,
    NegativeLength,
    HugeLength,
    UnknownCipher,
    BrokenDeflate,
}
