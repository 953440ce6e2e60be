using System.IO;
using System.Linq;
using System.Text;

namespace Packer;

/// <summary>Scripts can't look into a folder, so a module tells them the menu's entries: a new one is a file and nothing else.</summary>
static class MenuEntriesStep
{
    const string Folder = "scripts/menu/entries";

    [PackStep]
    static void Add(Pack pack)
    {
        var files = pack.Source.Files(Folder).Where(file => file == $"{pack.Source.Root}/{Folder}/{Name(file)}.lua").ToArray();
        if (files.Length == 0) return;
        foreach (string file in files.Where(file => !Name(file).All(c => char.IsAsciiLetterOrDigit(c) || c is '_' or '-')))
            pack.Errors.Add(file, 1, "an entry's name has only letters, digits, \"_\" and \"-\"");
        var lines = files.Select(file => $"  \"menu.entries.{Name(file)}\",\n");
        pack.AddScript("menu/EntryList.lua", Encoding.UTF8.GetBytes($"return {{\n{string.Concat(lines)}}}\n"));
    }

    static string Name(string file) => Path.GetFileNameWithoutExtension(file);
}
