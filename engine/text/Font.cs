using System;
using System.IO;
using SkiaSharp;

namespace Engine;

/// <summary>A typeface. It comes with the content; what the system has installed is never used.</summary>
public sealed partial class Font : EngineObject, IPackedAsset
{
    /// <summary>Where <see cref="Resources"/> has the default font.</summary>
    public const string DefaultPath = "Fonts/Default";

    static Font? s_default;

    static Font() => Game.Ended += static () => s_default = null;

    Font() { }

    /// <summary>The font in every app package, with Latin and Chinese letters. In a run without a package it is empty.</summary>
    public static Font Default
    {
        get
        {
            if (s_default) return s_default;
            s_default = Resources.Load<Font>(DefaultPath);
            if (s_default) return s_default;
            Log.Error($"{DefaultPath}: expected the font in the app package, found none; texts show boxes");
            return s_default = new() { Name = DefaultPath };
        }
    }

    /// <summary>How far letters reach above and below the baseline, for size 1.</summary>
    internal float Ascent { get; private set; } = 0.95f;
    internal float Descent { get; private set; } = 0.25f;

    internal SKTypeface Typeface { get; private set; } = SKTypeface.Empty;

    /// <summary>The font of that name, or the default font if there is none.</summary>
    public static Font Named(string name)
    {
        var font = Resources.Load<Font>($"Fonts/{Path.GetFileNameWithoutExtension(name)}");
        return font ? font : Default;
    }

    void IPackedAsset.Decode(ReadOnlyMemory<byte> bytes)
    {
        using var data = SKData.CreateCopy(bytes.Span);
        Typeface = SKTypeface.FromData(data) ?? throw new InvalidDataException($"expected a font, found {bytes.Length} other bytes");
        using var ruler = Ruler;
        Ascent = -ruler.Metrics.Ascent / Typeface.UnitsPerEm;
        Descent = ruler.Metrics.Descent / Typeface.UnitsPerEm;
    }

    void IPackedAsset.Load(in AssetData data) { }

    /// <summary>Doesn't dispose the typeface: other fonts may have borrowed letters from it. The garbage collector frees it.</summary>
    internal override void Release() => Typeface = SKTypeface.Empty;
}
