using Engine;
using Engine.UI;

namespace EmojiUI;

/// <summary>Draws the pictures of one atlas.</summary>
sealed class SpriteGraphic : MaskedGraphic
{
    /// <summary>What it shows, and what was added since.</summary>
    UnitMeshInfo _shown = UnitMeshInfoPool.Get(), _next = UnitMeshInfoPool.Get();

    public IEmojiRender? _Render { get; set; }

    public UnitMeshInfo Shown => _shown;

    public override Texture? MainTexture => _Render?.getRenderTexture(this);

    /// <summary>Adds a picture to those that <see cref="ShowNext"/> will show.</summary>
    public void Add(InlineText text, IFillData picture, SpriteAsset atlas)
    {
        _next.SetAtlas(atlas);
        foreach (var corner in picture.pos) _next.AddVert(Transform.ToLocalPoint(text.Transform.ToWorldPoint(corner)));
        foreach (var corner in picture.uv) _next.AddUV(corner);
    }

    /// <summary>Shows what was added since the last call, and nothing else. The mesh is built again only when something differs.</summary>
    public void ShowNext()
    {
        if (!_next.Equals(_shown))
        {
            (_shown, _next) = (_next, _shown);
            MarkVertices();
        }
        _next.Clear();
    }

    protected override void FillMesh(MeshBuilder mesh) => _Render?.FillMesh(this, mesh);

    protected override void DestroyStep()
    {
        _Render?.Release(this);
        _Render = null;
        UnitMeshInfoPool.Release(_shown);
        UnitMeshInfoPool.Release(_next);
    }
}
