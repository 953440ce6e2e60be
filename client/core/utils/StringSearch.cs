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
    // Thousands of characters can begin a word, so the first step is a table.
    readonly int[] _fromStart = new int[char.MaxValue + 1];
    readonly State[] _states;
    readonly char[] _lastLetters;
    int _count = 1;

    public StringSearch(IEnumerable<string?> words)
    {
        var growing = words.OfType<string>().Select(static word => string.Concat(word.Select(Fold))).Order(StringComparer.Ordinal)
            .Select(static word => (Word: word, State: 0)).ToList();
        _states = new State[1 + growing.Sum(static g => g.Word.Length)];
        _lastLetters = new char[_states.Length];
        // The sorted words grow together, a letter at a time: a state's children then lie side by side, and all shorter states are complete.
        for (int length = 0; growing.Count > 0; length++)
            growing = [.. growing.Where(g => g.Word.Length > length).Select(g => (g.Word, Grow(g.State, g.Word, length)))];
    }

    /// <summary>The text with a star for each character that belongs to a word.</summary>
    public string Mask(string text) => string.Create(text.Length, text, Mask);

    void Mask(Span<char> masked, string text)
    {
        text.CopyTo(masked);
        for (int i = 0, state = 0; i < text.Length; i++)
        {
            state = Step(state, Fold(text[i]));
            if (_states[state].WordLength is > 0 and var length) masked.Slice(i + 1 - length, length).Fill('*');
        }
    }

    int Step(int state, char letter)
    {
        for (; state != 0; state = _states[state].Fallback)
            if (Child(state, letter) is > 0 and var child) return child;
        return _fromStart[letter];
    }

    int Child(int state, char letter)
    {
        ref var parent = ref _states[state];
        return _lastLetters.AsSpan(parent.FirstChild, parent.Children).IndexOf(letter) is >= 0 and var place ? parent.FirstChild + place : 0;
    }

    int Grow(int from, string word, int at)
    {
        char letter = word[at];
        int state = Child(from, letter);
        if (state == 0)
        {
            state = _count++;
            int fallback = Step(_states[from].Fallback, letter);
            (_states[state], _lastLetters[state]) = (new() { Fallback = fallback, WordLength = _states[fallback].WordLength }, letter);
            if (_states[from].Children++ == 0) _states[from].FirstChild = state;
            if (from == 0) _fromStart[letter] = state;
        }
        if (at == word.Length - 1) _states[state].WordLength = word.Length;
        return state;
    }

    static char Fold(char letter) => char.IsAsciiLetterUpper(letter) ? (char)(letter | 0x20) : letter;

    struct State
    {
        public int FirstChild, Children;

        /// <summary>The longest other state that this one ends with.</summary>
        public int Fallback;

        /// <summary>Of the longest word that this state ends with.</summary>
        public int WordLength;
    }
}
