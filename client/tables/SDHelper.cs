using System;
using System.Diagnostics.CodeAnalysis;
using Engine;

namespace KZ;

/// <summary>Reads units, vectors and settings out of the cells of the design tables.</summary>
public static class SDHelper
{
    /// <summary>Whether a cell names no id or path: null, empty, "0" or "0.0". False for a cell of white space alone.</summary>
    public static bool GetSDIsZeroString([NotNullWhen(false)] string? str) =>
        string.IsNullOrEmpty(str) || str.AsSpan().Trim() is "0" or "0.0";

    /// <summary>A value below 1 is a fraction already; any other is in ten-thousandths, so 1 gives 0.0001.</summary>
    public static float GetSDPercent(float t) => t >= 1 ? t / 10000 : t;

    /// <summary>Multiplies as a float: as a double, 0.29 would show as 28%.</summary>
    public static string GetSDPercentStr(float t) => $"{(int)(t * 100f)}%";

    /// <summary>A cell below 10 holds seconds, any other milliseconds.</summary>
    public static float GetSDSeconds(float t) => t / 1000 < 0.01f ? t : t / 1000;

    /// <summary>Zero unless the cell holds exactly three numbers.</summary>
    public static Vector3 GetSDVector3(string str) =>
        ConvertHelper.AToFloatArray(str) is [var x, var y, var z] ? new(x, y, z) : Vector3.Zero;

    public static int[]? GetSDIntArray(string str) => ConvertHelper.AToIntArray(str, null);

    public static float GetSDWorldHourToEngineSeconds(int gameWorldHours) => gameWorldHours * 3600 / AppHelper.gameWorldTimeRate;

    public static float GetSDWorldMiniteToEngineSeconds(int gameWorldMinites) => gameWorldMinites * 60 / AppHelper.gameWorldTimeRate;

    /// <summary>Returns 0 for a setting without a row, and throws when its value isn't a number.</summary>
    public static float GetSDConfigValueFloat(string key) =>
        SDConfig.GetElement(key) is { } row ? ConvertHelper.AToF(row.ConfigValue, Cells.Absent) : 0;

    /// <inheritdoc cref="GetSDConfigValueFloat"/>
    public static int GetSDConfigValueInt(string key) =>
        SDConfig.GetElement(key) is { } row ? ConvertHelper.AToI(row.ConfigValue, Cells.Absent) : 0;

    public static string GetSDConfigValueString(string key) => SDConfig.GetElement(key)?.ConfigValue ?? "";
}
