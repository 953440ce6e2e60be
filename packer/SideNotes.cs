using System;
using System.IO;
using Engine;

namespace Packer;

/// <summary>
/// What a file of another program can't tell of itself, such as a sprite's pivot, stands beside it: in a text file of the
/// same name with ".txt" behind, lines <c>key = value</c> for the members of a class.
/// </summary>
public static class SideNotes
{
    internal const string Ending = ".txt";

    /// <summary>Whether a file only speaks of another one.</summary>
    public static bool Is(string file) => file.EndsWith(Ending, StringComparison.Ordinal) && File.Exists(file[..^Ending.Length]);

    /// <summary>A member that isn't mentioned keeps its value, as do all without such a file.</summary>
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
