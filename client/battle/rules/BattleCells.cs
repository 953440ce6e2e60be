using System;
using System.Collections.Generic;
using System.Numerics;
using Engine;

namespace KZ;

/// <summary>
/// Parses the lists in the cells of the battle tables. The results are cached, so callers must not change the arrays. Entries are separated
/// by ',' or '|'; empty ones are dropped.
/// </summary>
static class BattleCells
{
    static readonly ParsedTexts<string[]> s_texts = new(static cell => ConvertHelper.AToStrArray(cell));
    static readonly ParsedTexts<string[]> s_rows = new(static cell => ConvertHelper.AToStrArray(cell, limitVertical: true));
    static readonly ParsedTexts<string[]> s_ids = new(static cell => [.. RowLookup.Ids(cell)]);
    static readonly ParsedTexts<int[]> s_ints = new(static cell => Array.ConvertAll(Texts(cell), text => Int(text, cell)));
    static readonly ParsedTexts<float[]> s_floats = new(static cell => Array.ConvertAll(Texts(cell), text => Number<float>(text, cell)));

    static readonly HashSet<string> s_unusable = [];

    static BattleCells() => Game.Ended += s_unusable.Clear;

    public static string[] Texts(string? cell) => s_texts.Of(cell);

    /// <summary>The entries of a cell that is split at '|' only.</summary>
    public static string[] Rows(string? cell) => s_rows.Of(cell);

    /// <summary>The ids in the cell, without the zeros, which mean "no id".</summary>
    public static string[] Ids(string? cell) => s_ids.Of(cell);

    /// <summary>Fractions are cut off.</summary>
    /// <exception cref="BattleCellException">An entry isn't a number.</exception>
    public static int[] Ints(string? cell) => s_ints.Of(cell);

    /// <exception cref="BattleCellException">An entry isn't a number.</exception>
    public static float[] Floats(string? cell) => s_floats.Of(cell);

    /// <summary>Treats a cell that can't be parsed as empty. Logs it only once, because battles read these cells in every turn.</summary>
    public static int[] IntsOrNone(string? cell, string table, string row, string column)
    {
        if (cell is null || s_unusable.Contains(cell)) return [];
        try
        {
            return Ints(cell);
        }
        catch (BattleCellException fault)
        {
            s_unusable.Add(cell);
            Logger.LogErr($"{table} {row}, {column}: {fault.Message}");
            return [];
        }
    }

    /// <summary>The first number of the cell.</summary>
    /// <exception cref="BattleCellException">There is none.</exception>
    public static int Int(string? cell) => Ints(cell) is [var number, ..] ? number : throw NoNumber(cell);

    /// <inheritdoc cref="Int"/>
    public static float Float(string? cell) => Floats(cell) is [var number, ..] ? number : throw NoNumber(cell);

    /// <summary>One entry of a cell.</summary>
    /// <exception cref="BattleCellException">It isn't a number.</exception>
    public static int Int(string entry, string cell) => (int)Number<double>(entry, cell);

    static BattleCellException NoNumber(string? cell) => new(cell ?? "", "a number is missing");

    static T Number<T>(string text, string cell) where T : IFloatingPoint<T>
    {
        if (T.TryParse(text, null, out var number) && T.IsFinite(number)) return number;
        throw new BattleCellException(cell, $"'{text}' is no number");
    }
}
