using Engine;
using Engine.UI;

namespace EmojiUI;

/// <summary>Draws the pictures of one atlas.</summary>
sealed class SpriteGraphic : MaskedGraphic
{
    UnitMeshInfo _shown = new(), _next = new();

    public SpriteAsset? Atlas { get; set; }

    public override Texture? MainTexture => Atlas ? Atlas.texSource : null;

    /// <summary>Adds a picture to those that <see cref="ShowNext"/> will show.</summary>
    public void Add(InlineText text, SpriteTagInfo picture, SpriteInfo frame)
    {
        foreach (var corner in picture.pos) _next.AddVert(Transform.ToLocalPoint(text.Transform.ToWorldPoint(corner)));
        _next.AddUV(frame.uv);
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

    protected override void FillMesh(MeshBuilder mesh)
    {
        if (!MainTexture) return;
        var vertices = _shown.Vertices;
        var uv = _shown.UV;
        if (vertices.Length != uv.Length)
        {
            Log.Error("data error");
            return;
        }
        for (var i = 0; i < vertices.Length; i += 4)
        {
            for (var corner = i; corner < i + 4; corner++) mesh.Add(vertices[corner], Color, uv[corner]);
            mesh.AddTriangle(i, i + 1, i + 2);
            mesh.AddTriangle(i + 2, i + 3, i);
        }
    }
}
