using System;
using Engine;

/// <summary>Draws letters that are soon needed in advance, once in a run.</summary>
public sealed class UICacheFonts : ScriptComponent
{
    static UICacheFonts? s_instance;

    public Font? Arial;
    public string ArialString = "";
    public Font?[] fonts = [];

    /// <summary>The letters of the other fonts.</summary>
    public string cachedString = "0123456789+-";

    static UICacheFonts() => Game.Ended += static () => s_instance = null;

    protected override void CreateStep()
    {
        // Also returns when the first instance has been destroyed.
        if (!ReferenceEquals(s_instance, null)) return;
        s_instance = this;
        if (Arial) Arial.Prepare(ArialString);
        foreach (var font in fonts)
            if (font && font != Arial) font.Prepare(cachedString);
    }
}
