/*
 * Turns one string into a boxed value of a requested type. Read picks a reader from the SavedKind
 * of the type: single values have their own, while vectors and the like share a table that says
 * how many numbers they take. Lists of numbers are split at commas, lists of names at bars.
 * Parsing is culture-invariant, so a text reads the same on every machine. Nothing is kept between
 * calls, and the helpers report bad text through Expected or with a hint at similar names.
 */
using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using System.Numerics;

namespace Engine;

/// <summary>
/// Reads the values that are written as one text. A text of the wrong form throws <see cref="FormatException"/> with what was
/// expected.
/// </summary>
public static class ValueText
{
    /// <summary>
    /// Numbers checks the count against Length before Make runs, so Make can index without checks.
    /// A Quaternion is written as three Euler angles, not as its four components.
    /// </summary>
    static readonly Dictionary<SavedKind, (int Length, Func<float[], object> Make)> s_rows = new()
    {
        [SavedKind.Vector2] = (2, n => new Vector2(n[0], n[1])),
        [SavedKind.Vector3] = (3, n => new Vector3(n[0], n[1], n[2])),
        [SavedKind.Vector4] = (4, n => new Vector4(n[0], n[1], n[2], n[3])),
        [SavedKind.Quaternion] = (3, n => Quaternion.Euler(n[0], n[1], n[2])),
        [SavedKind.Rect] = (4, n => new Rect(n[0], n[1], n[2], n[3])),
        [SavedKind.Bounds] = (6, n => new Bounds(new(n[0], n[1], n[2]), new(n[3], n[4], n[5]))),
    };

    /// <summary>
    /// A layer mask sets one bit per name: layers 0 and 3 give 1 | 8 = 9, and a text without names
    /// gives 0. A type without a kind, or with one that no arm covers, ends in the last arm.
    /// </summary>
    public static object Read(string text, Type type, IReadOnlyList<string> layers) => SavedType.KindOf(type) switch
    {
        SavedKind.Text => text,
        SavedKind.Bool => bool.TryParse(text, out var value) ? value : throw Expected("true or false", text),
        SavedKind.Int or SavedKind.Long => Whole(text, type),
        SavedKind.Float => Number(text),
        SavedKind.Double => Number<double>(text),
        SavedKind.Enum => Names(text, type),
        SavedKind.Color => text.StartsWith('#') ? (Color)Hex(text) : Shade(text),
        SavedKind.Color32 => text.StartsWith('#') ? Hex(text) : (Color32)Shade(text),
        SavedKind.LayerMask => new LayerMask(Split(text).Aggregate(0, (mask, name) => mask | 1 << Layer(name, layers))),
        { } kind when s_rows.TryGetValue(kind, out var row) => row.Make(Numbers(text, row.Length)),
        _ => throw new FormatException($"a value of type {type.Name} is written as an element, not as text"),
    };

    public static int Layer(string name, IReadOnlyList<string> layers)
    {
        for (var i = 0; i < layers.Count; i++)
            if (layers[i] == name && name.Length > 0) return i;
        // Unnamed layers have empty names; they can't be matched above and are kept out of the
        // hint.
        throw new FormatException($"no layer is called \"{name}\"{NameHint.For(name, layers.Where(layer => layer.Length > 0))}");
    }

    public static float Number(string text) => Number<float>(text);

    public static FormatException Expected(string what, string found) => new($"expected {what}, found \"{found}\"");

    static T Number<T>(string text) where T : struct, INumberBase<T>
    {
        // TryParse also accepts NaN and infinity, hence the second test. The style allows spaces
        // around a number, so "1, 2, 3" can be split at the commas alone.
        if (T.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var value) && T.IsFinite(value)) return value;
        throw Expected("a number", text);
    }

    static object Whole(string text, Type type)
    {
        try
        {
            var value = long.Parse(text, NumberStyles.Integer, CultureInfo.InvariantCulture);
            // Parsing as long and then narrowing makes the target type check its own range: 300
            // for a byte overflows here and is reported like any malformed number.
            return Convert.ChangeType(value, type, CultureInfo.InvariantCulture);
        }
        catch (Exception e) when (e is FormatException or OverflowException)
        {
            throw Expected($"a whole number ({type.Name})", text);
        }
    }

    static object Names(string text, Type type)
    {
        var names = Split(text);
        var several = type.IsDefined(typeof(FlagsAttribute), false);
        if (names.Length != 1 && !several) throw Expected($"one name of {type.Name}", text);
        var known = Enum.GetNames(type);
        // Checked before Enum.Parse, which would also take numbers such as "3". Case matters.
        if (names.FirstOrDefault(name => !known.Contains(name)) is { } wrong)
            throw new FormatException($"{type.Name} has no \"{wrong}\"{NameHint.For(wrong, known)}");
        // Only a flags enum gets here without names; it then reads as 0.
        return names.Length == 0 ? Enum.ToObject(type, 0) : Enum.Parse(type, string.Join(',', names));
    }

    static float[] Numbers(string text, int count)
    {
        var parts = text.Split(',');
        return parts.Length == count ? Array.ConvertAll(parts, Number) : throw Expected($"{count} numbers", text);
    }

    static Color Shade(string text) =>
        text.Split(',') is { Length: 3 or 4 } parts
            ? new(Number(parts[0]), Number(parts[1]), Number(parts[2]), parts.Length > 3 ? Number(parts[3]) : 1)
            : throw Expected("#RRGGBB, #RRGGBBAA or 3 or 4 numbers", text);

    static Color32 Hex(string text) => ReadHex(text) ?? throw Expected("#RRGGBB or #RRGGBBAA", text);

    /// <summary>Reads #RRGGBB or #RRGGBBAA.</summary>
    internal static Color32? ReadHex(ReadOnlySpan<char> text)
    {
        if (text.Length is not (7 or 9) || text[0] != '#') return null;
        if (!uint.TryParse(text[1..], NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var value)) return null;
        // Six digits get an opaque alpha as the lowest byte: #FF8000 becomes FF8000FF, which is
        // 255, 128, 0, 255.
        if (text.Length == 7) value = value << 8 | 255;
        return new((byte)(value >> 24), (byte)(value >> 16), (byte)(value >> 8), (byte)value);
    }

    static string[] Split(string text) => text.Split('|', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);
}
