using System.Collections.Generic;
using Engine;

namespace KZ;

/// <summary>Masks the words that players may not write. The scripts set the list; until then texts pass as they are.</summary>
public sealed class StringSearchWarp
{
    static readonly StringSearchWarp instance = new();

    StringSearch? _iwords;

    StringSearchWarp() => Game.Ended += () => _iwords = null;

    public static StringSearchWarp GetInstance() => instance;

    /// <summary>Replaces the words set before.</summary>
    public void SetSensitiveArr(IEnumerable<string?> words) => _iwords = new(words);

    public string GetSensitivedString(string text) => _iwords?.Mask(text) ?? text;
}
