/*
 * Decides which assets come of a glTF model and under which paths. The constructor prepares
 * everything: it gives bare primitives a material, fills _paths for the parts and _places for the
 * nodes, and checks the names in the notes. Assets then has the template, meshes, materials,
 * embedded pictures, clips and controller described. References are written from the same
 * dictionaries as the assets' own paths, so the two match.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using Engine;
using SharpGLTF.Schema2;
using Mesh = SharpGLTF.Schema2.Mesh;

namespace Packer;

/// <summary>Turns a glTF model into assets. This file: which assets there are, and their paths.</summary>
sealed partial class Model
{
    readonly SourceFile _file;
    readonly ModelRoot _source;
    readonly ModelNotes _notes;
    readonly ModelSpace _space;

    /// <summary>The full path without ending: the template's name, and the folder of its parts.</summary>
    readonly string _path;

    /// <summary>The asset paths of the parts. A mesh has one for each skin with which it is shown, since it holds the bind poses.</summary>
    readonly Dictionary<object, string> _paths = [];

    public Model(SourceFile file, ModelRoot source, ModelNotes notes)
    {
        _file = file;
        _source = source;
        _notes = notes;
        _space = new(notes.scale);
        _path = Path.ChangeExtension(file.Path, null);
        // A glTF primitive may lack a material, but DescribeRenderer looks one up for each. The
        // substitute is shared by all bare primitives and must exist before materials are named,
        // or it would have no path.
        var bare = source.LogicalMeshes.SelectMany(mesh => mesh.Primitives).Where(part => part.Material is null).ToArray();
        if (bare.Length > 0)
        {
            var plain = source.CreateMaterial("Plain");
            foreach (var part in bare) part.Material = plain;
        }
        Name(Shown, mesh => mesh.Mesh.Name, "Mesh", ".asset");
        Name(source.LogicalMaterials, material => material.Name, "Material", ".mat");
        // The ending stays empty here because PathOf adds it from the picture's content.
        Name(source.LogicalImages, image => image.Name, "Picture", "");
        Name(source.LogicalAnimations, clip => clip.Name, "Clip", ".anim");
        Place(source.LogicalNodes.Where(node => node.VisualParent is null));
        // Notes are compared with the names given above, not with the raw ones in the model, so
        // these checks come after the naming.
        Require("clip", notes.Loops, source.LogicalAnimations);
        Require("material", notes.Shaders.Keys, source.LogicalMaterials);
    }

    /// <summary>
    /// A mesh that two nodes show with the same skin counts once, with two skins twice, and one
    /// that no node shows is left out.
    /// </summary>
    IEnumerable<(Mesh Mesh, Skin? Skin)> Shown =>
        _source.LogicalNodes.Where(node => node.Mesh is not null).Select(node => (node.Mesh, (Skin?)node.Skin)).Distinct();

    /// <summary>
    /// Pictures with a source file are skipped, since they are assets of their own, and the
    /// controller is made only if there are clips.
    /// </summary>
    public IReadOnlyList<PackAsset> Assets() =>
    [
        new(_file, _path + ".prefab", DescribeTree().ToString()),
        .. Shown.Select(mesh => new PackAsset(_file, _paths[mesh], new ModelMesh(mesh.Mesh, _space).Describe(mesh.Skin))),
        .. _source.LogicalMaterials.Select(material => new PackAsset(_file, _paths[material], DescribeMaterial(material).ToString())),
        .. _source.LogicalImages.Where(image => image.Content.SourcePath is null).Select(PackPicture),
        .. _source.LogicalAnimations.Select(clip => new PackAsset(_file, _paths[clip], DescribeClip(clip))),
        .. _source.LogicalAnimations.Count == 0 ? [] : (PackAsset[])[new(_file, _path + ".asset", DescribeController().ToString())],
    ];

    /// <summary>
    /// For "models/box/Lid.mat" this is "Lid".
    /// </summary>
    string NameOf(object part) => Path.GetFileNameWithoutExtension(_paths[part]);

    /// <summary>
    /// Throws for the first name in the notes that no part bears, which ends the construction of
    /// the model.
    /// </summary>
    void Require(string what, IEnumerable<string> names, IEnumerable<object> parts)
    {
        string[] known = [.. parts.Select(NameOf)];
        if (names.Except(known).FirstOrDefault() is not { } wrong) return;
        throw new FormatException($"the notes beside it name a {what} \"{wrong}\", which it doesn't have{NameHint.For(wrong, known)}");
    }

    /// <summary>
    /// Each kind of part has its own set of names; a mesh and a clip can both be "Lid", as
    /// Lid.asset and Lid.anim. Parts must be distinct, because Add throws on a key that is already
    /// there.
    /// </summary>
    void Name<T>(IEnumerable<T> parts, Func<T, string?> nameOf, string otherwise, string ending) where T : notnull
    {
        var names = new ModelNames();
        foreach (var part in parts) _paths.Add(part, $"{_path}/{names.Give(nameOf(part), otherwise)}{ending}");
    }
}
