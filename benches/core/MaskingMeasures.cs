/*
 * Times StringSearch.Mask on a million characters against a bare search for the same 10,000 words.
 * The constructor makes words and text from a random generator with a fixed seed, and builds both
 * searches from the same word list. The measured methods only read these fields, so runs don't
 * affect each other.
 */
using System;
using System.Buffers;
using System.Linq;
using System.Text;
using KZ;

namespace Bench.core;

/// <summary>The size is the number of letters that words and text are made of.</summary>
public sealed class MaskingMeasures
{
    const int Latin = 26, Chinese = 3_000;

    readonly StringSearch _filter;
    readonly SearchValues<string> _peer;
    readonly string _text;

    public MaskingMeasures(int letters)
    {
        var random = new Random(1);
        var (first, shortest) = letters == Latin ? ('a', 4) : ('一', 2);
        char[] alphabet = [.. Enumerable.Range(first, letters).Select(code => (char)code)];
        // Next(5) gives 0 to 4, so Latin words have 4 to 8 letters and Chinese ones 2 to 6.
        string[] words = [.. Enumerable.Range(0, 10_000).Select(_ => random.GetString(alphabet, shortest + random.Next(5)))];
        var text = new StringBuilder();
        while (text.Length < 1_000_000) text.Append(random.GetString(alphabet, 200)).Append(words[random.Next(words.Length)]);
        _filter = new(words);
        _peer = SearchValues.Create(words, StringComparison.Ordinal);
        _text = text.ToString(0, 1_000_000);
    }

    [Measure("masking 10,000 words in 1,000,000 Latin letters", Peer = nameof(Search), Size = Latin, Target = 2)]
    public void MaskLatin() => _filter.Mask(_text);

    [Measure("masking 10,000 words in 1,000,000 Chinese characters", Peer = nameof(Search), Size = Chinese, Target = 2)]
    public void MaskChinese() => _filter.Mask(_text);

    /// <summary>Only finds where the words begin.</summary>
    public void Search()
    {
        // Going on one character after a hit also finds words that overlap it. IndexOfAny gives -1
        // when no word is left, which ends the loop.
        for (var rest = _text.AsSpan(); rest.IndexOfAny(_peer) is >= 0 and var at;) rest = rest[(at + 1)..];
    }
}
