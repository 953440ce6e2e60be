using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>
/// The textures that hold the letters of all texts. Letters never move; when the pages are full, all are emptied between two
/// frames. The texels round 0, 0 of the first page stay empty, so whatever shows that place is unseen.
/// </summary>
public static class GlyphAtlas
{
    internal const int Side = 2048, MostPages = 8;

    const int Edge = 2, Gap = 1;

    /// <summary>Shelves are a multiple of this high.</summary>
    const int ShelfStep = 8;

    static readonly List<Texture2D> s_pages = [];
    static readonly Dictionary<(Font, float, UI.Label.Style), GlyphSet> s_sets = [];

    /// <summary>Where the next letter goes, by height.</summary>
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
            (s_emptied, s_isFull, s_hasTold) = (-1, false, false);
        };
    }

    /// <summary>Raised when letters that texts show are gone: they have to be set again.</summary>
    internal static event Action? Emptied;

    /// <summary>Rises with each emptying.</summary>
    internal static int Version { get; private set; }

    /// <summary>The texture that the whole part of a vertex's u names.</summary>
    public static Texture2D Page(int number)
    {
        while (s_pages.Count <= number) s_pages.Add(NewPage(s_pages.Count));
        // Any label hands it out, so it may have been destroyed or filled with a picture; letters are drawn straight into its memory.
        if (!s_pages[number] || s_pages[number].Format != TextureFormat.Alpha8) (s_pages[number], s_isFull, s_emptied) = (NewPage(number), true, -1);
        return s_pages[number];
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
        if (Edge + width + Gap > Side || rows * ShelfStep > Side - Edge) return Refuse($"A letter of {width} x {height} pixels is too large to be shown");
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

    static Texture2D NewPage(int number) => new(Side, Side, TextureFormat.Alpha8, false) { Name = $"Letters {number}", Wrap = TextureWrap.Clamp };

    static bool TurnPage()
    {
        if (s_page == MostPages - 1) return false;
        (s_page, s_top) = (s_page + 1, Edge);
        s_isFull = s_page == MostPages - 1;
        return true;
    }

    static bool Refuse(string reason)
    {
        if (!s_hasTold) Log.Warning(reason);
        s_hasTold = true;
        return false;
    }

    /// <summary>The last page gives room until the frame is over.</summary>
    [FramePart(Phase.Present)]
    static void EmptyWhenFull()
    {
        if (!s_isFull) return;
        s_isFull = false;
        // What fills all pages right after they were emptied is needed all at once.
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
        (s_page, s_top) = (0, Edge);
        Version++;
    }
}
