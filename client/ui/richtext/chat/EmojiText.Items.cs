using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using KZ;

namespace EmojiText;

public sealed partial class EmojiText
{
    static Dictionary<string, List<CacheEmoji>> s_emojis = [];

    readonly List<CacheImage> _freeImages = [], _shownImages = [];
    readonly List<CacheDummyImage> _freeAreas = [], _shownAreas = [];
    readonly List<CacheEmoji> _shownEmojis = [];

    static EmojiText() => Game.Ended += static () => s_emojis = [];

    /// <summary>Shows a shared emoji until the label's icons and links are placed again.</summary>
    public void CreateEmoji(TagData tag)
    {
        var emoji = Take(FreeEmojis(tag.Id), _shownEmojis, tag.GetPrefabPath);
        if (emoji is null) return;
        emoji.Key = tag.Id;
        emoji.Place(tag.StartPosition, new(tag.Width, tag.Height));
    }

    static List<CacheEmoji> FreeEmojis(string key)
    {
        if (!s_emojis.TryGetValue(key, out var free)) s_emojis[key] = free = [];
        return free;
    }

    /// <summary>Otherwise the icons and links of the old text would lie over the new one for a frame.</summary>
    void SwitchItemsOff()
    {
        foreach (var image in _shownImages) image.SwitchOff();
        foreach (var area in _shownAreas) area.SwitchOff();
    }

    void PlaceItems()
    {
        _dirty = false;
        Free(_shownImages, _freeImages);
        Free(_shownAreas, _freeAreas);
        HideEmojis();
        foreach (var tag in _tags)
        {
            if (!tag.Valid) continue;
            if (tag.Type == TagType.hyperlink) PlaceLink(tag);
            else if (showImg) PlaceIcon(tag);
        }
        foreach (var image in _freeImages) image.Hide();
        foreach (var area in _freeAreas) area.Hide();
    }

    void PlaceIcon(TagData tag)
    {
        var icon = Take(_freeImages, _shownImages, tag.GetPrefabPath);
        if (icon is null) return;
        icon.ShowIcon(tag.GetIconPath);
        icon.Place(tag.StartPosition, new(tag.Width, tag.Height));
    }

    void PlaceLink(TagData tag)
    {
        // A line that is thinner than a pixel would be unseen at some scroll positions.
        var thickness = Math.Max(_underlineHeight, 1 / PixelsPerUnit);
        foreach (var bound in tag.Bounds)
        {
            var area = Take(_freeAreas, _shownAreas, tag.GetPrefabPath);
            area?.Listen(() => Click(tag.Hyperlink));
            area?.Place(bound.Position, bound.Size);
            var line = Take(_freeImages, _shownImages, TagData.ImagePath);
            line?.ShowColor(_underlineColor);
            line?.Place(new(bound.x, bound.y + _underlineOffsetY), new(bound.width, thickness));
        }
    }

    /// <summary>Shows a free item or a new one below this label. Null when its template is missing.</summary>
    T? Take<T>(List<T> free, List<T> shown, string prefabPath) where T : CacheItem, new()
    {
        var item = TakeFree(free);
        if (item is null)
        {
            item = new();
            var made = prefabPath == "" ? null : ResourcesLoad.LoadInstantiate(prefabPath);
            if (!made) return null;
            item.Init(made);
        }
        item.InitFromPool(Transform);
        shown.Add(item);
        return item;
    }

    static T? TakeFree<T>(List<T> free) where T : CacheItem
    {
        while (free.Count > 0)
        {
            var item = free[^1];
            free.RemoveAt(free.Count - 1);
            if (item.Go) return item;
            // It was parked in a scene that has been unloaded since.
            item.Destroy();
        }
        return null;
    }

    /// <summary>In reverse, so that an item is taken again for the place where it was.</summary>
    static void Free<T>(List<T> shown, List<T> free)
    {
        for (var i = shown.Count - 1; i >= 0; i--) free.Add(shown[i]);
        shown.Clear();
    }

    void HideEmojis()
    {
        foreach (var emoji in _shownEmojis)
        {
            if (!emoji.Go) continue;
            emoji.Hide();
            FreeEmojis(emoji.Key).Add(emoji);
        }
        _shownEmojis.Clear();
    }

    /// <summary>The items of the label of which this one is a copy. They were copied as its children.</summary>
    void DestroyCopiedItems()
    {
        for (var i = Transform.ChildCount - 1; i >= 0; i--)
        {
            var child = Transform.GetChild(i).Object;
            if (child.Name.StartsWith(CacheItem.Mark, StringComparison.Ordinal)) SceneObject.DestroyNow(child);
        }
    }

    void DestroyItems()
    {
        HideEmojis();
        foreach (var item in _freeImages.Concat<CacheItem>(_shownImages).Concat(_freeAreas).Concat(_shownAreas)) item.Destroy();
    }
}
