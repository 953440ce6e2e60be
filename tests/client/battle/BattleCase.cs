using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;

namespace Tests.client.battle;

/// <summary>
/// A folder with "case.txt", which names a battle, its heroes and their choices, and with tables that take the place of the sample's.
/// The tables of the folders above are used too. docs/battle.md describes the form.
/// </summary>
public sealed class BattleCase
{
    public sealed record Hero(int Id, int? Hp);

    /// <summary>The words of a choice, and its line number.</summary>
    public sealed record Step(string[] Words, int Line);

    const string FileName = "case.txt", ResultName = "turns.txt";

    readonly string _root;

    /// <param name="root">The folder in which cases are looked for.</param>
    /// <param name="name">The path from there.</param>
    public BattleCase(string root, string name)
    {
        _root = Path.TrimEndingDirectorySeparator(Path.GetFullPath(root));
        Name = name;
        var lines = File.ReadAllLines(Path.Join(Folder, FileName));
        for (int i = 0; i < lines.Length; i++)
        {
            string[] words = lines[i].Split('#')[0].Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
            switch (words)
            {
                case []: break;
                case ["battle", var id]: BattleId = id; break;
                case ["hero", var id]: Heroes.Add(new(int.Parse(id), null)); break;
                case ["hero", var id, var hp] when hp.StartsWith("hp="): Heroes.Add(new(int.Parse(id), int.Parse(hp[3..]))); break;
                case ["skill", _, _] or ["switch", _] or ["pass"] or ["revive"] or ["item", _] or ["item", _, _]:
                    Steps.Add(new(words, i + 1));
                    break;
                default: throw new FormatException($"{Name}/{FileName}:{i + 1}: what is \"{lines[i]}\"?");
            }
        }
    }

    public string Name { get; }
    public string BattleId { get; } = "";

    /// <summary>From the front.</summary>
    public List<Hero> Heroes { get; } = [];

    public List<Step> Steps { get; } = [];

    string Folder => Path.TrimEndingDirectorySeparator(Path.GetFullPath(Name, _root));

    /// <summary>The texts of the tables by their names. The nearest one is used.</summary>
    public Dictionary<string, byte[]> Tables
    {
        get
        {
            var tables = new Dictionary<string, byte[]>();
            for (string folder = Folder; ; folder = Path.GetDirectoryName(folder)!)
            {
                foreach (string file in Directory.GetFiles(folder, "SD*.txt"))
                    tables.TryAdd(Path.GetFileNameWithoutExtension(file), File.ReadAllBytes(file));
                if (folder == _root) return tables;
            }
        }
    }

    /// <summary>The lines that the case is expected to give.</summary>
    public string[] Turns
    {
        get => File.ReadAllLines(Path.Join(Folder, ResultName));
        set => File.WriteAllLines(Path.Join(Folder, ResultName), value);
    }

    /// <summary>The names of all cases in the folder and below it.</summary>
    public static IEnumerable<string> Below(string root) =>
        Directory.GetFiles(root, FileName, SearchOption.AllDirectories).Order()
            .Select(file => Path.GetRelativePath(root, Path.GetDirectoryName(file)!));
}
