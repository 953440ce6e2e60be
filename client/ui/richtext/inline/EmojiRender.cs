using System;
using System.Collections.Generic;
using Engine;
using KZ;

namespace EmojiUI;

/// <summary>
/// Draws the pictures of labels, with one graphic for each atlas and each owner. In every frame it collects them all anew, so labels may
/// move and pictures may change; a graphic whose pictures stay as they are costs no more than that.
/// </summary>
abstract class EmojiRender(InlineManager manager)
{
    readonly List<SpriteAsset> allatlas = [];
    readonly List<InlineText> alltexts = [];

    /// <summary>By the instance ids of owner and atlas.</summary>
    readonly Dictionary<(int, int), SpriteGraphic> _graphics = [];

    /// <summary>The atlas numbers that were reported as missing.</summary>
    readonly HashSet<int> _reported = [];

    float? _time;

    public abstract EmojiRenderType renderType { get; }

    /// <summary>Frames of moving pictures per second.</summary>
    public float Speed { get; set; }

    public IReadOnlyList<InlineText> GetAllRenders => alltexts;
    public IReadOnlyList<SpriteAsset> GetAllRenderAtlas => allatlas;

    public bool isRendingAtlas(SpriteAsset asset) => allatlas.Contains(asset);

    public void PrepareAtlas(SpriteAsset asset)
    {
        if (!isRendingAtlas(asset)) allatlas.Add(asset);
    }

    public void TryRendering(InlineText text)
    {
        if (!alltexts.Contains(text)) alltexts.Add(text);
    }

    public void DisRendering(InlineText text) => alltexts.Remove(text);

    public void Clear()
    {
        alltexts.Clear();
        allatlas.Clear();
    }

    public void Dispose()
    {
        foreach (var graphic in _graphics.Values)
            if (graphic) SceneObject.Destroy(graphic.Object);
        _graphics.Clear();
    }

    public void LateStep()
    {
        if (alltexts.Count == 0 && _graphics.Count == 0) return;
        _time ??= Time.Now;
        var frame = (int)MathF.Round((Time.Now - _time.Value) * Speed);
        foreach (var text in alltexts)
            foreach (var picture in text.PopEmojiData)
                if (!picture.ignore) Add(text, picture, frame);
        foreach (var (key, graphic) in _graphics)
        {
            if (graphic) graphic.ShowNext();
            else _graphics.Remove(key);
        }
    }

    /// <summary>The component below which the label's pictures are drawn.</summary>
    protected abstract Component? OwnerOf(InlineText text);

    void Add(InlineText text, SpriteTagInfo picture, int frame)
    {
        var atlas = AtlasOf(picture.ID);
        if (atlas == null)
        {
            if (_reported.Add(picture.ID)) Log.Error($"missing {picture.ID} atlas");
            return;
        }
        var owner = OwnerOf(text);
        if (!owner || manager.FindSpriteGroup(picture.Tag, out _) is not { } group) return;
        GraphicOf(owner, atlas).Add(text, picture, group.spritegroups[frame % group.spritegroups.Count]);
    }

    /// <summary>A loop, since a search with a lambda would allocate in every frame.</summary>
    SpriteAsset? AtlasOf(int id)
    {
        foreach (var atlas in allatlas)
            if (atlas.ID == id) return atlas;
        return null;
    }

    SpriteGraphic GraphicOf(Component owner, SpriteAsset atlas)
    {
        var key = (owner.InstanceId, atlas.InstanceId);
        if (_graphics.TryGetValue(key, out var graphic) && graphic) return graphic;
        var made = new SceneObject("pre_Sprite") { Layer = owner.Object.Layer, Tag = owner.Object.Tag };
        graphic = made.Add<SpriteGraphic>();
        graphic.Transform.SetParent(owner.Transform, keepWorld: false);
        graphic.Atlas = atlas;
        graphic.CatchesPointer = false;
        return _graphics[key] = graphic;
    }
}
