using System;
using System.Collections.Generic;
using Engine;
using Engine.UI;

namespace EmojiUI;

/// <summary>
/// Draws the pictures of labels, with one graphic for each atlas and each owner. In every frame it collects them all again, so labels may
/// move and pictures may change; a graphic whose pictures stay as they are costs no more than that.
/// </summary>
abstract class EmojiRender(InlineManager manager) : IEmojiRender
{
    readonly List<SpriteAsset> allatlas = [];
    readonly List<InlineText> alltexts = [];

    /// <summary>By the instance ids of owner and atlas.</summary>
    readonly Dictionary<(int, int), SpriteGraphic> _graphics = [];

    /// <summary>The atlas numbers that were reported as missing.</summary>
    readonly HashSet<int> _reported = [];

    float? _time;

    public abstract EmojiRenderType renderType { get; }

    public float Speed { get; set; }

    public List<InlineText> GetAllRenders() => alltexts;
    public List<SpriteAsset> GetAllRenderAtlas() => allatlas;

    public Texture? getRenderTexture(Graphic graphic) => graphic is SpriteGraphic pictures ? pictures.Shown.getTexture() : null;

    public bool isRendingAtlas(SpriteAsset asset) => allatlas.Contains(asset);

    public void PrepareAtlas(SpriteAsset asset)
    {
        if (!isRendingAtlas(asset)) allatlas.Add(asset);
    }

    public bool TryRendering(InlineText text)
    {
        if (alltexts.Contains(text)) return false;
        alltexts.Add(text);
        return true;
    }

    public void DisRendering(InlineText text) => alltexts.Remove(text);

    public void Clear()
    {
        alltexts.Clear();
        allatlas.Clear();
    }

    public void Release(Graphic graphic)
    {
        foreach (var (key, made) in _graphics)
            if (ReferenceEquals(made, graphic)) _graphics.Remove(key);
    }

    public void FillMesh(Graphic graphic, MeshBuilder mesh)
    {
        if (graphic is SpriteGraphic pictures) EmojiRenderRect.FillMesh(graphic, mesh, pictures.Shown);
    }

    public void Dispose()
    {
        foreach (var graphic in _graphics.Values) SceneObject.Destroy(graphic.Object);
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
        foreach (var graphic in _graphics.Values) graphic.ShowNext();
    }

    /// <summary>The component below which the label's pictures are drawn.</summary>
    protected abstract Component? OwnerOf(InlineText text);

    void Add(InlineText text, IFillData picture, int frame)
    {
        var atlas = AtlasOf(picture.ID);
        if (atlas == null)
        {
            if (_reported.Add(picture.ID)) Log.Error($"missing {picture.ID} atlas");
            return;
        }
        var owner = OwnerOf(text);
        if (!owner || manager.FindSpriteGroup(picture.Tag, out _) is not { } group) return;
        picture.uv = group.spritegroups[frame % group.spritegroups.Count].uv;
        GraphicOf(owner, atlas).Add(text, picture, atlas);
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
        if (_graphics.TryGetValue(key, out var graphic)) return graphic;
        var made = new SceneObject("pre_Sprite") { Layer = owner.Object.Layer, Tag = owner.Object.Tag };
        graphic = made.Add<SpriteGraphic>();
        graphic.Transform.SetParent(owner.Transform, keepWorld: false);
        graphic._Render = this;
        graphic.CatchesPointer = false;
        return _graphics[key] = graphic;
    }
}
