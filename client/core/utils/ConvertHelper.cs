using System;
using System.Collections;
using System.Collections.Generic;
using System.Linq;
using System.Text;

namespace KZ;

/// <summary>
/// Turns the loosely typed cells of the design tables into numbers, texts and lists, always by way of the cell's text.
/// Only null is an absent value. A text that isn't a number throws a format error, a number too large for its type an overflow error.
/// </summary>
public static class ConvertHelper
{
    static readonly char[] s_list = [',', '|'], s_rows = ['|'], s_cells = [','], s_range = [',', '|', '-'];

    /// <summary>Truncates a fraction and clamps to the range of an int. Null gives -1, whatever the default.</summary>
    public static int AToI(object? value, int defaultVal = -1) => value switch
    {
        null => -1,
        string text when IsPlainInt(text, out int number) => number,
        int number => number,
        long number => int.CreateSaturating(number),
        _ => (int)AToD(value),
    };

    public static double AToD(object? value, double defaultVal = -1) =>
        value is null ? defaultVal : InRange(double.Parse(Text(value)), value);

    public static float AToF(object? value, float defaultVal = -1) =>
        value is null ? defaultVal : (float)InRange(float.Parse(Text(value)), value);

    public static long AToL(object? value, long defaultVal = -1) => value is null ? defaultVal : long.Parse(Text(value));

    public static bool AToB(object? value, bool defaultVal = false) => value is null ? defaultVal : bool.Parse(Text(value));

    public static string OToS(object? value, string defaultVal = "") => value is null ? defaultVal : Text(value);

    public static string OToSTrim(object? value, string defaultVal = "") => value is null ? defaultVal : Text(value).Trim();

    /// <summary>Joins all digits of the text into one number: "v1.2.10" is 1210.</summary>
    public static int UnsafeAToI(string input, int defaultVal = -1) =>
        input.Where(char.IsAsciiDigit).Aggregate(0, static (number, digit) => unchecked(number * 10 + (digit - '0')));

    public static string IToA(int value, int defaultVal = -1) => value.ToString();

    public static string FToIntS(double value, bool isCeil) => IToA((int)(isCeil ? Math.Ceiling(value) : Math.Floor(value)));

    public static string[] AToStrArray(string str, bool limitVertical = false) => AToStrArray(str, limitVertical ? s_rows : s_list);

    public static string[] AToStrArray(string str, char[]? seq) => str.Split(seq ?? s_list, StringSplitOptions.RemoveEmptyEntries);

    public static string[][] AToStr2DArray(string str) =>
        Array.ConvertAll(AToStrArray(str, s_rows), static row => AToStrArray(row, s_cells));

    public static HashSet<string> AToStringHashSet(string str) => [.. AToStrArray(str)];

    /// <summary>Returns null, not an empty array, for a text without numbers; so do the other number lists.</summary>
    public static int[]? AToIntArray(string objs, char[]? usingSeq = null) => Numbers(objs, usingSeq, static piece => AToI(piece));

    /// <summary>"1-5|7-9" is 1, 5, 7, 9. A number can't be negative here.</summary>
    public static int[]? AToRangeArray(string objs) => AToIntArray(objs, s_range);

    public static float[]? AToFloatArray(string str) => Numbers(str, null, static piece => AToF(piece));

    public static Dictionary<int, int> ConvertHashtableToDictionary(Hashtable table) =>
        table.Cast<DictionaryEntry>().ToDictionary(static entry => AToI(entry.Key), static entry => AToI(entry.Value));

    public static int[] ConvertArrayListToIntArray(IList list) => [.. list.Cast<object?>().Select(static value => AToI(value))];

    public static float[] ConvertArrayListToFloatArray(IList list) => [.. list.Cast<object?>().Select(static value => AToF(value))];

    /// <summary>Accepts "3.0" as 3. A fraction, or a value of ten million or more, throws a format error.</summary>
    public static int[] ConvertArrayFromStringToFloatToInt(string[] texts) =>
        Array.ConvertAll(texts, static text => int.Parse(Text(float.Parse(text))));

    public static DateTime ConvertToDateTime(string time)
    {
        string[] parts = time.Split('T');
        int[] day = Array.ConvertAll(parts[0].Split('-'), int.Parse);
        int[] clock = Array.ConvertAll(parts[1].Split(':'), int.Parse);
        return new(day[0], day[1], day[2], clock[0], clock[1], clock[2]);
    }

    public static string ConvertDateToString(DateTime date) =>
        $"{date.Year}-{date.Month:00}-{date.Day:00}T{date.Hour:00}:{date.Minute:00}:{date.Second:00}";

    public static string ConvertBytesToUTF8(byte[] bytes) => Encoding.UTF8.GetString(bytes);

    /// <summary>Seconds since 1970 by the date's own clock, whatever its time zone.</summary>
    public static long ConvertDateTimeToTimestamp(DateTime date) => Convert.ToInt64((date - DateTime.UnixEpoch).TotalSeconds);

    public static DateTime ConvertTimestampToDateTime(long seconds) => new DateTime(1970, 1, 1).AddSeconds(seconds);

    public static long GetNowTimestamp() => ConvertDateTimeToTimestamp(DateTime.Now);

    public static long GetUtcNowTimestamp() => ConvertDateTimeToTimestamp(DateTime.UtcNow);

    // Limits the digits, since the runtime would print them all: 0.1 + 0.2 must read as 0.3.
    static string Text(object value) => value switch
    {
        double number => number.ToString("G15"),
        float number => number.ToString("G7"),
        _ => value.ToString() ?? "",
    };

    // The runtime parses too large a number as infinity. The text "Infinity" has no digit and is let through.
    static double InRange(double number, object value)
    {
        if (double.IsInfinity(number) && Text(value).Any(char.IsAsciiDigit))
            throw new OverflowException($"'{value}' is too large a number");
        return number;
    }

    /// <summary>The fast path: most cells are just a few digits.</summary>
    static bool IsPlainInt(string text, out int number)
    {
        const int DigitsThatFit = 9;
        number = 0;
        bool negative = text.StartsWith('-');
        var digits = text.AsSpan(negative ? 1 : 0);
        if (digits.Length is 0 or > DigitsThatFit) return false;
        int sum = 0;
        foreach (char digit in digits)
        {
            if (!char.IsAsciiDigit(digit)) return false;
            sum = sum * 10 + (digit - '0');
        }
        number = negative ? -sum : sum;
        return true;
    }

    static T[]? Numbers<T>(string text, char[]? separators, Converter<string, T> parse) =>
        AToStrArray(text, separators) is { Length: > 0 } pieces ? Array.ConvertAll(pieces, parse) : null;
}
