/*
 * Turns the embedded bindings.txt into a tree of scopes and entries, kept in Globals. Read tracks
 * the open scopes by indentation and passes each line that doesn't end in a colon to ReadEntry,
 * which resolves its classes through ClassFinder. A bad indent or an ambiguous class name throws
 * while Globals is initialized, but a class that isn't found only leaves the entry's Type null.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;

namespace Scripting;

/// <summary>Parses <c>bindings.txt</c>, whose header explains the format.</summary>
static class BindingList
{
    const int Indent = 2;

    /// <summary>Read once: it is the same for every state.</summary>
    public static BindingScope Globals { get; } = Read();

    static BindingScope Read()
    {
        using var text = new StreamReader(typeof(BindingList).Assembly.GetManifestResourceStream("bindings.txt")!);
        var classes = new ClassFinder();
        // The index is the depth: open[0] is the nameless root, and open[d] takes the lines
        // indented by d steps.
        List<BindingScope> open = [new("", "")];
        while (text.ReadLine() is { } whole)
        {
            var indented = whole.Split('#')[0].TrimEnd();
            var line = indented.TrimStart();
            if (line == "") continue;
            var (depth, odd) = Math.DivRem(indented.Length - line.Length, Indent);
            if (odd != 0 || depth >= open.Count)
                throw new FormatException($"bindings.txt: '{line}' is not indented like a line of a scope");
            // Closes the scopes deeper than this line, so a scope opened below lands at depth + 1.
            open.RemoveRange(depth + 1, open.Count - depth - 1);
            var scope = open[depth];
            if (line.EndsWith(':')) open.Add(new(line[..^1], scope.Path));
            scope.Lines.Add(line.EndsWith(':') ? open[^1] : ReadEntry(line, scope.Path, classes));
        }
        return open[0];
    }

    static BindingEntry ReadEntry(string line, string scope, ClassFinder classes)
    {
        var (kind, rest) = line.Split(' ', 2) switch
        {
            ["delegate", var more] => (BindingKind.Delegate, more),
            ["preload", var more] => (BindingKind.Preload, more),
            _ => (BindingKind.Type, line),
        };
        var words = rest.Split(" -");
        var sides = words[0].Split('=', StringSplitOptions.TrimEntries);
        // "Pairs = Dictionary<int, string>" gives Dictionary, int, string, and so the class name
        // Dictionary`2.
        var generic = sides[^1].TrimEnd('>').Split(['<', ','], StringSplitOptions.TrimEntries);
        var named = sides.Length > 1;
        var arguments = generic[1..];

        var className = arguments is [] ? generic[0] : $"{generic[0]}`{arguments.Length}";
        var type = named ? classes.Anywhere(className) : classes.At(BindingLine.Join(scope, className));
        var given = arguments.Select(classes.Anywhere).OfType<Type>().ToArray();
        // OfType dropped the arguments that weren't found, and MakeGenericType would throw on a
        // wrong count.
        if (arguments is not []) type = given.Length == arguments.Length ? type?.MakeGenericType(given) : null;

        // Without a given name, "List<int>" becomes List_int; an unresolved type keeps its text
        // from the list.
        var name = named || type is null ? sides[0] : string.Join('_', given.Select(ClassFinder.FlatName).Prepend(generic[0]));
        return new(name, scope, kind, type, words[1..]);
    }
}
