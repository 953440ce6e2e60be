using System;
using System.Globalization;
using System.Text;
using System.Text.Json;

namespace KZ;

/// <summary>
/// Reads the cells of a row for the generated classes. <see cref="ConvertHelper"/> says what a cell means;
/// plain numbers and texts come to the same without being boxed, written out and parsed again.
/// </summary>
static class Cells
{
    public const int Absent = -1;

    /// <summary>What a double holds, so what survives the way through <see cref="ConvertHelper"/>.</summary>
    const int PlainDigits = 15;

    public static byte[][] Names(params string[] columns) => Array.ConvertAll(columns, Encoding.UTF8.GetBytes);

    /// <summary>Goes to the value of the next cell that has a column and tells which; false at the row's end.</summary>
    public static bool Next(ref Utf8JsonReader cells, byte[][] columns, ref int column)
    {
        while (cells.Read() && cells.TokenType == JsonTokenType.PropertyName)
        {
            // Cells mostly come in the order of the columns, so the search begins behind the last one found.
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
        // Where a float holds both exactly, their quotient is rounded once, as by the parser.
        const int exact = 1 << 24;
        return Math.Abs(digits) <= exact && divisor <= exact ? (float)digits / divisor : float.Parse(cell.ValueSpan, CultureInfo.InvariantCulture);
    }

    public static string Text(ref Utf8JsonReader cell) =>
        cell.TokenType == JsonTokenType.String ? cell.GetString()!.Trim() : ConvertHelper.OToSTrim(Boxed(ref cell), "");

    /// <summary>A number without an exponent, as the fraction <paramref name="digits"/> / <paramref name="divisor"/>.</summary>
    static bool IsPlainNumber(ref Utf8JsonReader cell, out long digits, out long divisor)
    {
        (digits, divisor) = (0, 1);
        var text = cell.ValueSpan;
        if (cell.TokenType != JsonTokenType.Number || text.Length > PlainDigits) return false;
        bool negative = text[0] == '-', fraction = false;
        foreach (byte sign in negative ? text[1..] : text)
        {
            if (sign == '.') fraction = true;
            else if (!char.IsAsciiDigit((char)sign)) return false;
            else (digits, divisor) = (digits * 10 + (sign - '0'), fraction ? divisor * 10 : 1);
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
