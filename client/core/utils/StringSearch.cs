using System;
using System.Collections.Generic;
using System.Linq;

namespace KZ;

/// <summary>
/// Finds any number of words in one walk over a text (Aho-Corasick). A state is the beginning of a word, 0 the empty one.
/// Of all letters only A to Z count as their small forms.
/// </summary>
sealed class StringSearch
{
    // Most characters of a text begin no word or only begin one: these steps are a plain table.
    readonly int[] _fromStart = new int[char.MaxValue + 1];
    readonly Dictionary<long, int> _fromOthers = [];
    readonly List<State> _states = [default];

    public StringSearch(IEnumerable<string?> words)
    {
        // All words grow together, a letter at a time, so that the shorter states to fall back on are complete.
        var growing = words.OfType<string>().Where(static word => word != "").Select(static word => (Word: word, State: 0)).ToList();
        for (int length = 1; growing.Count > 0; length++)
        {
            growing = growing.ConvertAll(g => (g.Word, Grow(g.State, Fold(g.Word[length - 1]), g.Word.Length == length ? length : 0)));
            growing.RemoveAll(g => g.Word.Length == length);
        }
    }

    /// <summary>The text with a star for each character that belongs to a word.</summary>
    public string Mask(string text)
    {
        char[]? masked = null;
        for (int i = 0, state = 0; i < text.Length; i++)
        {
            state = Step(state, Fold(text[i]));
            if (_states[state].WordLength is > 0 and var length) (masked ??= text.ToCharArray()).AsSpan(i + 1 - length, length).Fill('*');
        }
        return masked is null ? text : new(masked);
    }

    int Step(int state, char letter)
    {
        for (; state != 0; state = _states[state].Fallback)
            if ((_states[state].Letters & Bit(letter)) != 0 && _fromOthers.TryGetValue(Key(state, letter), out int next)) return next;
        return _fromStart[letter];
    }

    int Grow(int from, char letter, int wordLength)
    {
        int state = from == 0 ? _fromStart[letter] : _fromOthers.GetValueOrDefault(Key(from, letter));
        if (state == 0)
        {
            state = _states.Count;
            int fallback = from == 0 ? 0 : Step(_states[from].Fallback, letter);
            _states.Add(new(0, fallback, _states[fallback].WordLength));
            _states[from] = _states[from] with { Letters = _states[from].Letters | Bit(letter) };
            if (from == 0) _fromStart[letter] = state;
            else _fromOthers[Key(from, letter)] = state;
        }
        if (wordLength > 0) _states[state] = _states[state] with { WordLength = wordLength };
        return state;
    }

    static char Fold(char letter) => char.IsAsciiLetterUpper(letter) ? (char)(letter | 0x20) : letter;

    static ulong Bit(char letter) => 1UL << letter;

    static long Key(int state, char letter) => (long)state << 16 | letter;

    /// <param name="Letters">A bit for the letters that may lead on, which spares most look-ups.</param>
    /// <param name="Fallback">The longest other state that this one ends with.</param>
    /// <param name="WordLength">Of the longest word that this state ends with.</param>
    readonly record struct State(ulong Letters, int Fallback, int WordLength);
}
