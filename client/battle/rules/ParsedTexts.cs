using System;
using System.Collections.Generic;
using Engine;

namespace KZ;

/// <summary>Parses each text once and caches the result until the game ends.</summary>
sealed class ParsedTexts<T>
{
    readonly Dictionary<string, T> _results = [];
    readonly Func<string, T> _parse;

    public ParsedTexts(Func<string, T> parse)
    {
        _parse = parse;
        Game.Ended += _results.Clear;
    }

    public T Of(string? text)
    {
        text ??= "";
        if (!_results.TryGetValue(text, out var result)) _results[text] = result = _parse(text);
        return result;
    }
}
