using System;
using System.Collections.Generic;
using System.Linq;

namespace KZ;

/// <summary>
/// Finds any number of words in one pass over a text (Aho-Corasick). A state is a prefix of a word, state 0 the empty one.
/// Case is ignored only for the letters A to Z.
/// </summary>
sealed class StringSearch
{
    // A look-up table for the first letter, because thousands of different characters can begin a word.
    readonly int[] _fromStart = new int[char.MaxValue + 1];
    readonly State[] _states;
    readonly char[] _lastLetters;
    int _count = 1;

    public StringSearch(IEnumerable<string?> words)
    {
        var growing = words.OfType<string>()
            .Select(static word => string.Concat(word.Select(Fold)))
            .Order(StringComparer.Ordinal)
            .Select(static word => (Word: word, State: 0))
            .ToList();
        _states = new State[1 + growing.Sum(static g => g.Word.Length)];
        _lastLetters = new char[_states.Length];
        // Builds the trie breadth first from the sorted words. That puts a state's children side by side, and completes all
        // shorter states before a fallback needs them.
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
            int length = _states[state].WordLength;
            if (length > 0) masked.Slice(i + 1 - length, length).Fill('*');
        }
    }

    int Step(int state, char letter)
    {
        for (; state != 0; state = _states[state].Fallback)
        {
            int child = Child(state, letter);
            if (child > 0) return child;
        }
        return _fromStart[letter];
    }

    int Child(int state, char letter)
    {
        ref var parent = ref _states[state];
        int place = _lastLetters.AsSpan(parent.FirstChild, parent.Children).IndexOf(letter);
        return place >= 0 ? parent.FirstChild + place : 0;
    }

    int Grow(int from, string word, int at)
    {
        char letter = word[at];
        int state = Child(from, letter);
        if (state == 0)
        {
            state = _count++;
            int fallback = Step(_states[from].Fallback, letter);
            _states[state] = new() { Fallback = fallback, WordLength = _states[fallback].WordLength };
            _lastLetters[state] = letter;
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

        /// <summary>The state of the longest proper suffix of this one.</summary>
        public int Fallback;

        /// <summary>The length of the longest word that ends at this state; 0 when none does.</summary>
        public int WordLength;
    }
}
