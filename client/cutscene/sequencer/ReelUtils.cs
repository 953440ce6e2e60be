/*
 * Stateless helpers that set and test bits of an int, round vectors and space out class names.
 */
using System;
using System.Text.RegularExpressions;
using Engine;

namespace Reel;

public static partial class ReelUtils
{
    public const int CONST_PRECISION_COUNT = 5;

    /// <summary>
    /// An int shift uses the low five bits of the index, so 32 means bit 0 again; (5, 1) gives 7.
    /// </summary>
    public static int SetBitMask(int value, int index) => value | 1 << index;

    public static bool TestBitMask(int value, int index) => (value & 1 << index) != 0;

    /// <summary>Rounds each component to 5 decimal places.</summary>
    public static Vector3 ClipPrecision(Vector3 value) => new(Round(value.x), Round(value.y), Round(value.z));

    /// <summary>A class's name for people: "CameraShot" becomes "Camera Shot".</summary>
    internal static string SpacedName(Type type) => CapitalAfterSmallLetter().Replace(type.Name, " ");

    static float Round(float value) => (float)Math.Round((double)value, CONST_PRECISION_COUNT);

    /// <summary>
    /// Matches only the gap between two letters, so the replacement drops none; "UITrack" stays
    /// whole.
    /// </summary>
    [GeneratedRegex(@"(?<=\p{Ll})(?=\p{Lu})")]
    private static partial Regex CapitalAfterSmallLetter();
}
