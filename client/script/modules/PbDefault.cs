using System;
using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;
using static Google.Protobuf.Reflection.FieldDescriptorProto.Type;
using FieldType = Google.Protobuf.Reflection.FieldDescriptorProto.Type;

namespace Scripting;

/// <summary>The default that a field of version 2 declares, as it would be read from the wire. An enumeration's is its name.</summary>
sealed partial record PbDefault(ulong Bits, byte[] Text)
{
    /// <summary>Null when the text can't be read, or is the "nil" that a common schema compiler writes for "no default".</summary>
    /// <param name="text">As it is in the descriptor.</param>
    public static PbDefault? Parse(FieldType type, string text)
    {
        try { return text == "nil" ? null : Read(type, text); }
        catch (Exception e) when (e is FormatException or OverflowException) { return null; }
    }

    static PbDefault Read(FieldType type, string text) => type switch
    {
        TypeString or TypeEnum => new(0, Encoding.UTF8.GetBytes(text)),
        TypeBytes => new(0, Unescape(text)),
        TypeBool => new(bool.Parse(text) ? 1u : 0, []),
        TypeDouble => new(BitConverter.DoubleToUInt64Bits(Fraction(text)), []),
        TypeFloat => new(BitConverter.SingleToUInt32Bits((float)Fraction(text)), []),
        TypeSint32 or TypeSint64 => new(PbEncoder.Folded(long.Parse(text, CultureInfo.InvariantCulture)), []),
        _ => new((ulong)Int128.Parse(text, CultureInfo.InvariantCulture), []),
    };

    static double Fraction(string text) => text switch
    {
        "inf" => double.PositiveInfinity,
        "-inf" => double.NegativeInfinity,
        _ => double.Parse(text, CultureInfo.InvariantCulture),
    };

    /// <summary>Bytes are written with the escapes of C. Latin-1 serves as a string with one character for each byte.</summary>
    static byte[] Unescape(string text) => Encoding.Latin1.GetBytes(Escape().Replace(text, match => match.Value[1..] switch
    {
        "n" => "\n",
        "r" => "\r",
        "t" => "\t",
        [>= '0' and <= '7', ..] octal => $"{(char)Convert.ToByte(octal, 8)}",
        var itself => itself,
    }));

    [GeneratedRegex(@"\\([0-7]{1,3}|.)")]
    private static partial Regex Escape();
}
