/*
 * Turns a text with one design table per line into checked schemas. Read splits each line into
 * words, skips blank lines and those starting with #, and leaves the rest to Parse. A faulty line
 * raises a FormatException, which Read catches and hands to the caller's callback, so one bad line
 * does not cost the others.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.Text;

namespace Analyzers;

/// <summary>One line of the schema: a design table with the kind of its keys and its columns, in the types of C#.</summary>
sealed class TableSchema(string name, string key, (string Name, string Type, bool IsPath)[] columns)
{
    public string Name => name;
    public string Key => key;
    public (string Name, string Type, bool IsPath)[] Columns => columns;

    /// <summary>What <c>StaticDataBase.BKDRHash</c> returns for the name in the running game.</summary>
    public uint Hash => name.Aggregate(0u, (hash, letter) => (hash * 131 + letter) & int.MaxValue);

    /// <summary>The tables of all valid lines. The others are reported.</summary>
    public static List<TableSchema> Read(SourceText text, Action<TextLine, string> complain)
    {
        var tables = new List<TableSchema>();
        foreach (var line in text.Lines)
        {
            string[] words = line.ToString().Split([' ', '\t'], StringSplitOptions.RemoveEmptyEntries);
            if (words.Length == 0 || words[0][0] == '#') continue;
            try
            {
                var table = Parse(words);
                // Equal names have equal hashes, so one comparison finds repeated tables and mere
                // collisions alike. The earlier line stays, the later one is reported.
                if (tables.Find(other => other.Hash == table.Hash) is { } twin)
                    throw new FormatException(
                        twin.Name == table.Name ? $"{table.Name} stands twice" : $"{table.Name} has the same hash as {twin.Name}");
                tables.Add(table);
            }
            catch (FormatException fault)
            {
                complain(line, fault.Message);
            }
        }
        return tables;
    }

    static TableSchema Parse(string[] words)
    {
        // Three words are the least: a table must have one column or more.
        if (words.Length < 3 || !IsName(words[0]) || words[1] is not ("int" or "text"))
            throw new FormatException("expected the table's name, int or text for its keys, and its columns");
        var columns = words.Skip(2).Select(ParseColumn).ToArray();
        if (columns.GroupBy(column => column.Name).FirstOrDefault(same => same.Count() > 1) is { } twice)
            throw new FormatException($"the column {twice.Key} stands twice");
        return new(words[0], TypeOf(words[1]), columns);
    }

    static (string Name, string Type, bool IsPath) ParseColumn(string word)
    {
        string[] parts = word.Split(':');
        // "Icon:path" becomes ("Icon", "string", true), and "Icon:text" differs only in the flag.
        // "a:b:int" has three parts and is refused.
        return parts.Length == 2 && IsName(parts[0]) && parts[1] is "int" or "float" or "text" or "path"
            ? (parts[0], TypeOf(parts[1]), parts[1] == "path")
            : throw new FormatException($"expected name:int, name:float, name:text or name:path, found {word}");
    }

    /// <summary>
    /// The first test alone would let reserved words such as "class" pass, since they are spelled
    /// like identifiers.
    /// </summary>
    static bool IsName(string word) => SyntaxFacts.IsValidIdentifier(word) && SyntaxFacts.GetKeywordKind(word) == SyntaxKind.None;

    /// <summary>
    /// "int" and "float" are already the names that C# uses.
    /// </summary>
    static string TypeOf(string kind) => kind is "text" or "path" ? "string" : kind;
}
