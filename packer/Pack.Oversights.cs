/*
 * Adds warnings for content that would otherwise go unnoticed: folders whose names aren't among
 * the read ones, and texts that aren't valid UTF-8. WarnOfOversights checks the top level, then
 * one level inside the update folder, then the bytes of the texts. It only fills Warnings, so
 * nothing here stops the packing.
 */
using System;
using System.Buffers;
using System.IO;
using System.Linq;
using System.Text.Unicode;
using Engine;

namespace Packer;

public sealed partial class Pack
{
    /// <summary>The endings of texts that the game or the packer reads as UTF-8.</summary>
    static readonly string[] s_texts =
        [".lua", ".txt", ".md", ".json", ".csv", ".xml", ".prefab", ".scene", ".asset", ".mat", ".anim", ".shader"];

    /// <summary>Warns of files that have no effect, and of letters that the game will show as others.</summary>
    void WarnOfOversights()
    {
        string[] read = [.. Source.Listed];
        WarnOfUnreadFolders("", [.. read, UpdateFolder, ServedFolder]);
        WarnOfUnreadFolders(UpdateFolder + "/", [.. read, Path.GetFileName(PacksFolder)]);
        foreach (string file in Source.Files("").Where(static file => s_texts.Contains(Path.GetExtension(file))))
        {
            var bytes = File.ReadAllBytes(file);
            // UTF-16 never takes more chars than UTF-8 has bytes, so the buffer can't be too
            // small.
            var status = Utf8.ToUtf16(bytes, new char[bytes.Length], out int valid, out _, replaceInvalidSequences: false);
            if (status == OperationStatus.Done) continue;
            int line = bytes.AsSpan(0, valid).Count((byte)'\n') + 1;
            Warnings.Add(file, line, "this isn't UTF-8, so the game may show other letters");
        }
    }

    /// <summary>
    /// The parent is empty or ends in a slash, so the cut leaves the folder's name in front. Except
    /// also drops duplicates, which gives one warning per folder.
    /// </summary>
    void WarnOfUnreadFolders(string parent, string[] read)
    {
        var files = Source.Files(parent).Where(IsContent).Select(file => file[$"{Source.Root}/{parent}".Length..]);
        foreach (string folder in files.Where(static file => file.Contains('/')).Select(static file => file.Split('/')[0]).Except(read))
            Warnings.Add($"{Source.Root}/{parent}{folder}", 1, $"nothing reads this folder{NameHint.For(folder, read)}");
    }
}
