using System;
using System.Globalization;
using System.Text;
using System.Text.Json;

namespace KZ;

/// <summary>
/// Reads the cells of a row for the generated classes. <see cref="ConvertHelper"/> defines what a cell means; plain numbers
/// and texts take a fast path with the same result, without boxing or parsing twice.
/// </summary>
public static class Cells
{
    public const int Absent = -1;

    /// <summary>
    /// The digits that a double holds exactly. <see cref="ConvertHelper"/> rounds longer numbers, so they take the slow path.
    /// </summary>
    const int PlainDigits = 15;

    public static byte[][] Names(params string[] columns) => Array.ConvertAll(columns, Encoding.UTF8.GetBytes);

    /// <summary>
    /// Moves to the value of the next cell that belongs to a column and sets that column's index; false at the row's end.
    /// </summary>
    public static bool Next(ref Utf8JsonReader cells, byte[][] columns, ref int column)
    {
        while (cells.Read() && cells.TokenType == JsonTokenType.PropertyName)
        {
            // Cells mostly come in the order of the columns, so the search starts after the last column found.
            for (int tried = 0, next = column + 1; tried < columns.Length; tried++, next++)
            {
                if (next == columns.Length) next = 0;
                if (!cells.ValueTextEquals(columns[next])) continue;
                column = next;
                return cells.Read();
            }
            cells.Skip();
        }
        return false;
    }

    public static int Int(ref Utf8JsonReader cell) =>
        IsPlainNumber(ref cell, out long digits, out long divisor)
            ? int.CreateSaturating(divisor == 1 ? digits : digits / divisor)
            : ConvertHelper.AToI(Boxed(ref cell), Absent);

    public static float Float(ref Utf8JsonReader cell)
    {
        if (!IsPlainNumber(ref cell, out long digits, out long divisor)) return ConvertHelper.AToF(Boxed(ref cell), Absent);
        // When a float holds both numbers exactly, the division rounds only once and gives what the parser would.
        const int exact = 1 << 24;
        if (Math.Abs(digits) <= exact && divisor <= exact) return (float)digits / divisor;
        return float.Parse(cell.ValueSpan, CultureInfo.InvariantCulture);
    }

    public static string Text(ref Utf8JsonReader cell) =>
        cell.TokenType == JsonTokenType.String ? cell.GetString()!.Trim() : ConvertHelper.OToSTrim(Boxed(ref cell), "");

    /// <summary>A number without an exponent, as the fraction <paramref name="digits"/> / <paramref name="divisor"/>.</summary>
    static bool IsPlainNumber(ref Utf8JsonReader cell, out long digits, out long divisor)
    {
        digits = 0;
        divisor = 1;
        var text = cell.ValueSpan;
        if (cell.TokenType != JsonTokenType.Number || text.Length > PlainDigits) return false;
        bool negative = text[0] == '-', fraction = false;
        foreach (byte sign in negative ? text[1..] : text)
        {
            if (sign == '.')
            {
                fraction = true;
                continue;
            }
            if (!char.IsAsciiDigit((char)sign)) return false;
            digits = digits * 10 + (sign - '0');
            if (fraction) divisor *= 10;
        }
        if (negative) digits = -digits;
        return true;
    }

    static object? Boxed(ref Utf8JsonReader cell) => cell.TokenType switch
    {
        JsonTokenType.Null => null,
        JsonTokenType.String => cell.GetString(),
        JsonTokenType.True or JsonTokenType.False => cell.GetBoolean(),
        JsonTokenType.Number => cell.TryGetInt64(out long whole) ? (object)whole : cell.GetDouble(),
        _ => throw new FormatException("a cell holds an object or a list"),
    };
}
