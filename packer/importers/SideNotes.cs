using System;
using System.IO;
using Engine;

namespace Packer;

/// <summary>
/// Import settings that a file's own format can't hold, such as a sprite's pivot. They are in a file next to it, with the same
/// name plus ".txt": lines <c>key = value</c> for the members of a class.
/// </summary>
public static class SideNotes
{
    internal const string Ending = ".txt";

    /// <summary>Whether a file holds the notes of another file.</summary>
    public static bool Is(string file) => file.EndsWith(Ending, StringComparison.Ordinal) && File.Exists(file[..^Ending.Length]);

    /// <summary>Members that no notes mention keep their defaults.</summary>
    /// <param name="shared">
    /// The name of notes for a whole folder. The nearest ones, in the file's folder or above, are read before the file's own.
    /// </param>
    public static T Read<T>(string file, Pack pack, string? shared = null) where T : new()
    {
        object notes = new T();
        // These are read again for each file below them. Their errors are still reported once, because PackErrors is a set.
        if (shared != null && pack.Source.Nearest(shared, file) is { } above) Apply(above, notes, pack.Errors);
        string beside = file + Ending;
        if (File.Exists(beside)) Apply(beside, notes, pack.Errors);
        return (T)notes;
    }

    static void Apply(string file, object notes, PackErrors errors)
    {
        foreach (var (number, key, value) in TextLines.ReadPairs(file, errors))
        {
            try
            {
                var member = SavedType.Of(notes.GetType()).Member(key) ?? throw new FormatException($"there is no \"{key}\" here");
                member.Set(notes, ValueText.Read(value, member.Type, []));
            }
            catch (FormatException e)
            {
                errors.Add(file, number, e.Message);
            }
        }
    }
}
