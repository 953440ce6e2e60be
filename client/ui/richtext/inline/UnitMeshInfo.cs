/*
 * Collects corners and texture places in two parallel lists, which SpriteGraphic fills anew in
 * each frame and compares with what it shows.
 */
using System;
using System.Collections.Generic;
using System.Runtime.InteropServices;
using Engine;

namespace EmojiUI;

/// <summary>The corners of pictures that share an atlas, with their places in its texture.</summary>
sealed partial class UnitMeshInfo
{
    readonly List<Vector3> _Vertices = [];
    readonly List<Vector2> _UV = [];

    SpriteAsset? atlas;

    /// <summary>
    /// A view of the list's own storage, to be used before anything is added or cleared.
    /// </summary>
    public ReadOnlySpan<Vector3> Vertices => CollectionsMarshal.AsSpan(_Vertices);
    public ReadOnlySpan<Vector2> UV => CollectionsMarshal.AsSpan(_UV);

    public Texture? getTexture() => atlas ? atlas.texSource : null;

    public SpriteAsset? GetAtlas() => atlas;
    public void SetAtlas(SpriteAsset? value) => atlas = value;

    public void AddVert(Vector3 vertex) => _Vertices.Add(vertex);
    public void AddUV(Vector2 uv) => _UV.Add(uv);

    public void Clear()
    {
        // Without this an emptied mesh would differ from a new one in Equals.
        atlas = null;
        _Vertices.Clear();
        _UV.Clear();
    }

    /// <summary>
    /// Order counts: the same pictures added in another sequence are a difference.
    /// </summary>
    public bool Equals(UnitMeshInfo other) =>
        ReferenceEquals(atlas, other.atlas) && Vertices.SequenceEqual(other.Vertices) && UV.SequenceEqual(other.UV);
}
