using System.Collections.Generic;
using System.Text.RegularExpressions;
using Engine;
using Engine.UI;

namespace KZ;

/// <summary>Keeps emoji out of an input field, and on request punctuation and symbols too.</summary>
public sealed class InputNoEmoji : ScriptComponent
{
    public InputField? input;
    public bool isBlockPunctuation;

    readonly List<Regex> patterns = [];

    protected override void CreateStep()
    {
        // Surrogates, symbols and pictographs, then the combining keycap and the emoji variation selector.
        patterns.AddRange([new(@"\p{Cs}"), new(@"[\u2300-\u27B0]"), new(@"[\u20e3\ufe0f]")]);
        if (isBlockPunctuation) patterns.AddRange([new(@"\p{P}"), new(@"\p{S}")]);
        // The field calls all functions and uses the last result.
        if (input) input.Validate += Filter;
    }

    char Filter(string text, int position, char character)
    {
        foreach (var pattern in patterns)
            if (pattern.IsMatch([character])) return '\0';
        return character;
    }
}
