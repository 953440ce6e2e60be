using System;
using System.IO;
using SkiaSharp;

namespace Engine;

/// <summary>A typeface. It comes with the content; what the system has installed is never used.</summary>
public sealed class Font : EngineObject, IPackedAsset
{
    const string DefaultPath = "Fonts/Default";

    static Font? s_default;

    static Font() => Game.Ended += static () => s_default = null;

    Font() { }

    /// <summary>The one in every package, with Latin and Chinese letters. A run without a package has only an empty one.</summary>
    public static Font Default
    {
        get
        {
            if (s_default) return s_default;
            s_default = Resources.Load<Font>(DefaultPath);
            if (s_default) return s_default;
            Log.Error($"{DefaultPath}: expected the font in the app package, found none; texts stay empty");
            return s_default = new() { Name = DefaultPath };
        }
    }

    internal SKTypeface Typeface { get; private set; } = SKTypeface.Empty;

    void IPackedAsset.Decode(ReadOnlyMemory<byte> bytes)
    {
        using var data = SKData.CreateCopy(bytes.Span);
        Typeface = SKTypeface.FromData(data) ?? throw new InvalidDataException($"expected a font, found {bytes.Length} other bytes");
    }

    void IPackedAsset.Load(in AssetData data) { }

    internal override void Release() => Typeface.Dispose();
}
