using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;

namespace Tests.client.battle;

/// <summary>
/// A folder with "case.txt", which names a battle, its heroes and their choices, and with tables that take the place of the sample's.
/// The tables of the folders above count too. docs/battle.md describes the form.
/// </summary>
public sealed class BattleCase
{
    public sealed record Hero(int Id, int? Hp);

    /// <summary>The words of a choice, and its line number.</summary>
    public sealed record Step(string[] Words, int Line);

    const string FileName = "case.txt", ResultName = "turns.txt";

    readonly string _root;

    BattleCase(string root, string folder)
    {
        _root = root;
        Folder = folder;
        var lines = File.ReadAllLines(Path.Join(folder, FileName));
        for (int i = 0; i < lines.Length; i++)
        {
            string[] words = lines[i].Split('#')[0].Split(' ', StringSplitOptions.RemoveEmptyEntries);
            switch (words)
            {
                case []: break;
                case ["battle", var id]: BattleId = id; break;
                case ["hero", var id]: Heroes.Add(new(int.Parse(id), null)); break;
                case ["hero", var id, var hp] when hp.StartsWith("hp="): Heroes.Add(new(int.Parse(id), int.Parse(hp[3..]))); break;
                case ["skill", _, _] or ["switch", _] or ["pass"] or ["item", _] or ["item", _, _]: Steps.Add(new(words, i + 1)); break;
                default: throw new FormatException($"{folder}/{FileName}:{i + 1}: what is \"{lines[i]}\"?");
            }
        }
    }

    public string Folder { get; }
    
    /// <summary>The path from the folder in which the cases were looked for.</summary>
    public string Name => Path.GetRelativePath(_root, Folder);

    public string BattleId { get; } = "";

    /// <summary>From the front.</summary>
    public List<Hero> Heroes { get; } = [];

    public List<Step> Steps { get; } = [];

    /// <summary>The texts of the tables by their names. The nearest one counts.</summary>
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

    /// <summary>All cases in the folder and below it.</summary>
    public static IEnumerable<BattleCase> Below(string folder)
    {
        string root = Path.TrimEndingDirectorySeparator(Path.GetFullPath(folder));
        return Directory.GetFiles(root, FileName, SearchOption.AllDirectories).Order().Select(file => new BattleCase(root, Path.GetDirectoryName(file)!));
    }
}
