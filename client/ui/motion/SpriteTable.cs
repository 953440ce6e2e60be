using System.Collections.Generic;
using KZ;

namespace Veltra.Framework;

/// <summary>The animated icons that labels can show. Their pictures are built in, below "icons/".</summary>
public static class SpriteTable
{
    public sealed class Item
    {
        public int _animID = 1;

        /// <summary>Seconds for the whole sequence.</summary>
        public float _time = 0.5f;

        public bool _isLoop = true;
        public bool _autoPlay = true;

        /// <summary>The names of the pictures; null keeps those that the image has.</summary>
        public string[]? _spriteList;
    }

    [Lasting("the same in every run")]
    public static readonly Dictionary<int, Item> table = [];

    [Lasting("the same in every run")]
    public static bool inited;

    public static void Init()
    {
        if (inited) return;
        inited = true;
        table[1] = new() { _spriteList = ["cry1", "cry2", "cry3"] };
        table[2] = new() { _spriteList = ["fan1", "fan2", "fan3", "fan4"] };
        table[3] = new() { _spriteList = ["gui1", "gui2", "gui3"] };
        table[4] = new() { _spriteList = ["han1", "han2", "han3"] };
        table[5] = new() { _spriteList = ["kou1", "kou2", "kou3", "kou4"] };
        table[6] = new() { _spriteList = ["who1", "who2", "who3", "who4", "who5"] };
    }

    public static Item? GetItem(int id) => table.GetValueOrDefault(id);
}
