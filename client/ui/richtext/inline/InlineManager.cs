/*
 * Keeps the loaded atlases, a map from tags to picture groups, and the one renderer that draws for
 * the labels below. CreateStep calls Initialize, which makes the renderer, loads the prepared
 * atlases, maps their tags and has the labels laid out again. From then on labels register as
 * their meshes are filled, the renderer looks up groups here by tag, and LateStep passes the frame
 * on to it. A change of RenderType swaps the renderer and carries labels and atlases over.
 */
using System.Collections.Generic;
using System.IO;
using System.Linq;
using Engine;

namespace EmojiUI;

/// <summary>Loads the atlases whose pictures the <see cref="InlineText"/>s below show, and has them drawn.</summary>
public class InlineManager : ScriptComponent
{
    /// <summary>The built-in atlases to load at the start, by their paths.</summary>
    public List<string> PreparedAtlas = [];

    readonly List<SpriteAsset> _sharedAtlases = [];
    readonly Dictionary<string, (SpriteAsset Atlas, SpriteInfoGroup Group)> _spritemap = [];

    IEmojiRender? _render;

    public bool HasInit { get; private set; }

    /// <summary>Frames of moving pictures per second.</summary>
    [Saved]
    public float AnimationSpeed
    {
        get;
        set
        {
            field = value;
            if (_render is not null) _render.Speed = value;
        }
    } = 5;

    [Saved]
    public EmojiRenderType RenderType
    {
        get;
        set
        {
            field = value;
            // Before Initialize the value is only stored, and Initialize then makes the renderer
            // from it.
            if (HasInit) InitRender();
        }
    } = EmojiRenderType.RenderUnit;

    /// <summary>What the textures of its atlases take.</summary>
    internal long TextureBytes => _sharedAtlases.Sum(static atlas => atlas.texSource ? 4L * atlas.texSource.Width * atlas.texSource.Height : 0);

    public void Initialize()
    {
        HasInit = true;
        // The renderer must come first, since PushRenderAtlas does nothing without one. The tags
        // are read from the atlases loaded by then, and labels that showed their raw text until
        // HasInit was set are laid out last.
        InitRender();
        foreach (var path in PreparedAtlas) PushRenderAtlas(FindAtlas(Path.GetFileNameWithoutExtension(path)));
        RebuildTagList();
        ForceRebuild();
    }

    /// <summary>Loads the atlas if it isn't there yet.</summary>
    public SpriteAsset? FindAtlas(string name)
    {
        var atlas = _sharedAtlases.Find(atlas => atlas.AssetName == name);
        if (atlas != null) return atlas;
        atlas = InstantiateSpriteAsset(name);
        // A failed load isn't remembered, so the next call tries again.
        if (atlas != null) _sharedAtlases.Add(atlas);
        return atlas;
    }

    public SpriteAsset? FindAtlas(int id) => _sharedAtlases.Find(atlas => atlas.ID == id);

    public void PushRenderAtlas(SpriteAsset? atlas)
    {
        if (atlas == null || _render is null) return;
        _render.PrepareAtlas(atlas);
        // An atlas that didn't come from FindAtlas joins the list here, so that later searches by
        // name or number find it.
        if (!_sharedAtlases.Contains(atlas)) _sharedAtlases.Add(atlas);
    }

    /// <summary>Has a label's pictures drawn, and returns their renderer. Null when they are drawn already.</summary>
    internal IEmojiRender? Register(InlineText text) => _render is not null && _render.TryRendering(text) ? _render : null;

    public void UnRegister(InlineText text) => _render?.DisRendering(text);

    /// <summary>
    /// The loaded atlases and the tag map stay. A label registers again when its mesh is next
    /// filled, but atlases must be pushed again.
    /// </summary>
    public void ClearAllSprites() => _render?.Clear();

    /// <summary>Has all labels below laid out again.</summary>
    public void ForceRebuild()
    {
        foreach (var text in GetAllBelow<InlineText>()) text.MarkAll();
    }

    public bool isRendering(SpriteAsset? atlas) => atlas != null && _render is not null && _render.isRendingAtlas(atlas);

    public bool CanRendering(string name) => _spritemap.ContainsKey(name);

    /// <summary>
    /// Asks only whether the atlas is loaded, while isRendering asks whether the renderer has it.
    /// </summary>
    public bool CanRendering(int id) => FindAtlas(id) != null;

    /// <summary>
    /// For an unknown name both the result and the atlas are null.
    /// </summary>
    public SpriteInfoGroup? FindSpriteGroup(string name, out SpriteAsset? atlas)
    {
        (atlas, var group) = _spritemap.GetValueOrDefault(name);
        return group;
    }

    protected virtual SpriteAsset? InstantiateSpriteAsset(string path) => Resources.Load<SpriteAsset>(path);

    protected override void CreateStep()
    {
        EmojiTools.AddEngineMemory(this);
        Initialize();
    }

    protected override void LateStep() => _render?.LateStep();

    protected override void DestroyStep()
    {
        EmojiTools.RemoveEngineMemory(this);
        _render?.Dispose();
        // Labels that unregister after this find no renderer, and the call does nothing.
        _render = null;
    }

    /// <summary>Hands the labels and atlases of the old renderer over to the new one.</summary>
    void InitRender()
    {
        var old = _render;
        if (old?.renderType == RenderType) return;
        if (RenderType == EmojiRenderType.RenderBoth)
        {
            Log.Error("not support yet");
            return;
        }
        _render = RenderType == EmojiRenderType.RenderUnit ? new UnitRender(this) : new EmojiRenderGroup(this);
        _render.Speed = AnimationSpeed;
        // The first renderer has nothing to take over. Later ones copy both lists before the old
        // one is disposed, which destroys its graphics.
        if (old is null) return;
        foreach (var text in old.GetAllRenders()) _render.TryRendering(text);
        foreach (var atlas in old.GetAllRenderAtlas()) _render.PrepareAtlas(atlas);
        old.Dispose();
    }

    void RebuildTagList()
    {
        _spritemap.Clear();
        foreach (var atlas in _sharedAtlases)
            foreach (var group in atlas.listSpriteGroup)
            {
                if (CanRendering(group.tag)) Log.Error($"already exist :{group.tag} ");
                _spritemap[group.tag] = (atlas, group);
            }
    }
}
