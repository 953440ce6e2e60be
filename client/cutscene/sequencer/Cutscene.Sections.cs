using System;
using Engine;

namespace Reel;

// Sections are those of the director group.
public sealed partial class Cutscene
{
    const string NullSection = "Null Section Provided";

    public Section? GetSectionByName(string name)
    {
        var director = directorGroup;
        return director ? director.GetSectionByName(name) : null;
    }

    /// <summary>-1 when there is no such section.</summary>
    public float GetSectionLength(string name) => GetSectionByName(name) is { } section ? EndOf(section) - section.time : -1;

    public bool JumpToSection(string name) => JumpToSection(GetSectionByName(name));

    /// <summary>Moves the time without a sample.</summary>
    public bool JumpToSection(Section? section)
    {
        if (!IsGiven(section)) return false;
        currentTime = section.time;
        return true;
    }

    /// <summary>Moves the time to where the next section begins, or the previous one when the time runs back.</summary>
    public void SkipCurrentSection()
    {
        var director = directorGroup;
        if (IsRising)
            currentTime = director && director.GetSectionAfter(currentTime) is { } next ? next.time : length;
        else currentTime = director && director.GetSectionBefore(currentTime) is { } previous ? previous.time : 0;
    }

    public void Skip() => SkipCurrentSection();

    public bool PlayFromSection(string name) => PlayFromSection(GetSectionByName(name));
    public bool PlayFromSection(Section? section) => PlayFromSection(section, defaultWrapMode);
    public bool PlayFromSection(string name, WrapMode wrap, Action? callback = null) =>
        PlayFromSection(GetSectionByName(name), wrap, callback);

    /// <summary>Plays from the section's start to the end of the cutscene.</summary>
    public bool PlayFromSection(Section? section, WrapMode wrap, Action? callback = null) =>
        IsGiven(section) && Play(section.time, length, wrap, callback, PlayingDirection.Forwards);

    public bool PlaySection(string name) => PlaySection(GetSectionByName(name));
    public bool PlaySection(Section? section) => PlaySection(section, defaultWrapMode);
    public bool PlaySection(string name, WrapMode wrap, Action? callback = null) => PlaySection(GetSectionByName(name), wrap, callback);
    public bool PlaySection(Section? section, WrapMode wrap, Action? callback = null) => PlaySection(section, wrap, out _, callback);

    /// <summary>
    /// Plays one section. From now on only clips that end within it are entered, also in plays that name no section.
    /// </summary>
    /// <param name="endTime">Where the section ends; 0 when the play is refused.</param>
    public bool PlaySection(Section? section, WrapMode wrap, out float endTime, Action? callback = null)
    {
        endTime = 0;
        if (!IsGiven(section)) return false;
        var isResumed = isActive && isPaused;
        var end = EndOf(section);
        if (!Play(section.time, end, wrap, callback, PlayingDirection.Forwards)) return false;
        endTime = end;
        if (isResumed) return true;
        section.endTime = end;
        playingSection = section;
        return true;
    }

    float EndOf(Section section)
    {
        var director = directorGroup;
        return director && director.GetSectionAfter(section.time) is { } next ? next.time : length;
    }

    static bool IsGiven([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] Section? section)
    {
        if (section is not null) return true;
        Log.Error(NullSection);
        return false;
    }
}
