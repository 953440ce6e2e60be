using System;
using System.IO;
using Engine;

namespace Packer;

/// <summary>
/// Import settings that a file's own format can't hold, such as a sprite's pivot. They stand beside it, in a file of the same
/// name plus ".txt", as lines <c>key = value</c> for the members of a class.
/// </summary>
public static class SideNotes
{
    internal const string Ending = ".txt";

    /// <summary>Whether a file holds the notes of another file.</summary>
    public static bool Is(string file) => file.EndsWith(Ending, StringComparison.Ordinal) && File.Exists(file[..^Ending.Length]);

    /// <summary>Members that the notes don't mention keep their defaults; without a notes file all do.</summary>
    public static T Read<T>(SourceFile file, Pack pack) where T : new()
    {
        object notes = new T();
        string beside = file.File + Ending;
        if (!File.Exists(beside)) return (T)notes;
        foreach (var (number, key, value) in TextLines.ReadPairs(beside, pack.Errors))
        {
            try
            {
                var member = SavedType.Of(typeof(T)).Member(key) ?? throw new FormatException($"there is no \"{key}\" here");
                member.Set(notes, ValueText.Read(value, member.Type, []));
            }
            catch (FormatException e)
            {
                pack.Errors.Add(beside, number, e.Message);
            }
        }
        return (T)notes;
    }
}
