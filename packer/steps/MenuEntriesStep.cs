using System.IO;
using System.Linq;
using System.Text;

namespace Packer;

/// <summary>Generates a Lua module that lists the menu's entries, since scripts can't list a folder. A new entry is just a file.</summary>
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
