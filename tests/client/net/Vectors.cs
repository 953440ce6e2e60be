using System.Text.Json;

namespace Tests;

/// <summary>What the game's servers and clients agree on, byte by byte. The client and the stand-in server are each held to it.</summary>
public sealed record Vectors(
    Vectors.Crc[] crc, Vectors.Crc[] crcOfPart, Vectors.Key[] keys, Vectors.Message[] ciphers, Vectors.Carry carry,
    Vectors.Frame[] sentPlain, Vectors.Frame[] sent, Vectors.Frame[] received, Vectors.Record[] records)
{
    public static readonly Vectors All = Read();

    public sealed record Crc(string data, int offset, int length, byte start, byte crc);

    public sealed record Key(
        string userId, long clientPrivate, long serverPrivate, long clientPublic, long serverPublic, long secret, string key);

    /// <summary>How the output begins and, if it is long, how it ends.</summary>
    public sealed record Message(int type, string input, string first, string last = "");

    public sealed record Carry(string key, string nonce, uint counter, string[] blocks);

    public sealed record Frame(int id, int serial, byte type, string body, string frame);

    public sealed record Record(string record, string bytes);

    static Vectors Read()
    {
        using var stream = typeof(Vectors).Assembly.GetManifestResourceStream("vectors.json")!;
        return JsonSerializer.Deserialize<Vectors>(stream)!;
    }
}
