using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>
/// The textures that cache the letters of all texts. Letters never move; when the pages are full, all are emptied between two
/// frames. The texels around 0, 0 of the first page stay empty, so a quad with those coordinates is invisible.
/// </summary>
public static class GlyphAtlas
{
    internal const int Side = 2048, MostPages = 8;

    const int Edge = 2, Gap = 1;

    /// <summary>Shelf heights are multiples of this.</summary>
    const int ShelfStep = 8;

    static readonly List<Texture2D> s_pages = [];
    static readonly Dictionary<(Font, float, UI.Label.Style), GlyphSet> s_sets = [];

    /// <summary>Where the next letter goes, for each shelf height.</summary>
    static readonly (int Page, int X, int Y)[] s_shelves = new (int, int, int)[Side / ShelfStep + 1];

    static int s_page, s_top, s_emptied = -1;
    static bool s_isFull, s_hasTold;

    static GlyphAtlas()
    {
        Reset();
        Game.Ended += static () =>
        {
            s_pages.Clear();
            Reset();
            s_emptied = -1;
            s_isFull = false;
            s_hasTold = false;
        };
    }

    /// <summary>Raised after the atlas was emptied: all texts have to be laid out again.</summary>
    internal static event Action? Emptied;

    /// <summary>Rises with each emptying.</summary>
    internal static int Version { get; private set; }

    /// <summary>The texture of a page. The integer part of a text vertex's u is the page's number.</summary>
    public static Texture2D Page(int number)
    {
        while (s_pages.Count <= number) s_pages.Add(NewPage(s_pages.Count));
        // Labels expose the page, so other code may have destroyed it or loaded a picture into it. It is replaced then, because
        // letters are drawn straight into its memory.
        if (!s_pages[number] || s_pages[number].Format != TextureFormat.Alpha8)
        {
            s_pages[number] = NewPage(number);
            s_isFull = true;
            s_emptied = -1;
        }
        return s_pages[number];
    }

    /// <summary>Brings the first page to the device, which the first text would otherwise wait for. Does nothing without a display.</summary>
    public static void Prepare()
    {
        if (Device.IsOpen) Page(0).Bind(0);
    }

    internal static GlyphSet SetOf(Font font, float pixels, UI.Label.Style style)
    {
        if (!s_sets.TryGetValue((font, pixels, style), out var set)) s_sets.Add((font, pixels, style), set = new(font, pixels, style));
        return set;
    }

    /// <summary>Finds room for a picture; false when there is none for now.</summary>
    internal static bool Place(int width, int height, out (int Page, int X, int Y) place)
    {
        var rows = (height + Gap + ShelfStep - 1) / ShelfStep;
        place = default;
        if (Edge + width + Gap > Side || rows * ShelfStep > Side - Edge)
            return Refuse($"A letter of {width} x {height} pixels is too large to be shown");
        ref var shelf = ref s_shelves[rows];
        if (shelf.X + width + Gap > Side)
        {
            if (s_top + rows * ShelfStep > Side && !TurnPage())
            {
                s_isFull = true;
                return Refuse($"{MostPages} pages of letters are full: some stay out until a text changes");
            }
            shelf = (s_page, Edge, s_top);
            s_top += rows * ShelfStep;
        }
        place = shelf;
        shelf.X += width + Gap;
        return true;
    }

    static Texture2D NewPage(int number) =>
        new(Side, Side, TextureFormat.Alpha8, false) { Name = $"Letters {number}", Wrap = TextureWrap.Clamp };

    static bool TurnPage()
    {
        if (s_page == MostPages - 1) return false;
        s_page++;
        s_top = Edge;
        s_isFull = s_page == MostPages - 1;
        return true;
    }

    static bool Refuse(string reason)
    {
        if (!s_hasTold) Log.Warning(reason);
        s_hasTold = true;
        return false;
    }

    /// <summary>The atlas is treated as full once its last page is begun; that page gives room until the end of the frame.</summary>
    [FramePart(Phase.Present)]
    static void EmptyWhenFull()
    {
        if (!s_isFull) return;
        s_isFull = false;
        // Full again one frame after emptying: all these letters are in use, so emptying again wouldn't help.
        if (s_emptied == Time.Frame - 1) return;
        for (var i = 0; i < s_pages.Count; i++)
        {
            Page(i).Bytes.Clear();
            Page(i).Apply();
        }
        Reset();
        s_emptied = Time.Frame;
        Emptied?.Invoke();
    }

    static void Reset()
    {
        s_sets.Clear();
        Array.Fill(s_shelves, (0, Side, 0));
        s_page = 0;
        s_top = Edge;
        Version++;
    }
}
