using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Numerics;
using System.Xml.Linq;

namespace Modelling;

/// <summary>Writes the template that wraps a figure's imported model in the components that the game looks for.</summary>
sealed class TemplateFile
{
    const string Materials = "models/materials/";

    /// <summary>The clips that the binding component has an enumeration for. The others are its custom clips.</summary>
    static readonly string[] s_standardClips = ["Common_Idle", "Common_Move", "Common_Dead", "Common_Move_Backward", "Spawn_Idle"];

    readonly Figure _figure;
    readonly string _model;
    readonly XElement _root;
    readonly List<string> _renderers = [], _sparks = [];

    TemplateFile(Figure figure, string model)
    {
        _figure = figure;
        _model = model;
        _root = Element("Object", ("from", model + ".prefab"));
    }

    Bone Skeleton => _figure.Bones[0];

    /// <param name="model">The imported model's path in the game, without an ending.</param>
    public static void Write(string path, Figure figure, string model)
    {
        var template = new TemplateFile(figure, model).Describe();
        File.WriteAllText(path, $"<!-- Written by the program in sample/art/models. -->\n{template}\n");
    }

    XElement Describe()
    {
        AddRenderers();
        var nodes = _figure.Nodes.Select(AddNode).ToArray();
        _root.AddFirst(
            ClipBinding(),
            new XElement("KZPrefabNodeBindingComponent",
                List("nodes", nodes),
                List("nodeNames", _figure.Nodes.Select(node => node.Name)),
                new XElement("nodeGroups", new XElement("i", new XAttribute("key", "hands"), List("values", ["hand_l", "hand_r"])))),
            new XElement("KZPrefabShaderFinderComponent", List("_lAllRenderer", _renderers)),
            _sparks.Count > 0 ? new XElement("KZPrefabEffectSyncComponent", List("prefabEffects", _sparks)) : null);
        if (_figure.IsPet) FollowCamera();
        else AddCollider();
        return _root;
    }

    /// <summary>The packer mirrors a model's x, so this does too.</summary>
    string AddNode(Node node)
    {
        var place = node.At - (node.Bone?.At ?? default);
        var parent = node.Bone ?? (_figure.IsPet ? Skeleton : null);
        return Add(parent, $"Node_{node.Name}", Element("Transform", ("position", Text(place with { X = -place.X }))));
    }

    /// <summary>Nothing in the game moves the pet or turns it. Its skeleton is turned, as the factory resets the root's rotation.</summary>
    void FollowCamera()
    {
        _root.AddFirst(Element("KZPallaxLayerAgent", ("isFollowCamera", true)));
        ObjectOf(Skeleton).AddFirst(Element("Transform", ("rotation", "0,90,0")));
    }

    XElement ClipBinding()
    {
        var standard = _figure.Clips.Select(clip => clip.Name).Intersect(s_standardClips).ToArray();
        var custom = _figure.Clips.Select(clip => clip.Name).Except(standard).ToArray();
        return new("KZPlayableGraphBindingComponent",
            List("clipTypes", standard),
            List("clips", standard.Select(name => $"{_model}/{name}.anim")),
            List("customBindKeys", custom),
            List("customBindValues", custom.Select(name => $"{_model}/{name}.anim")));
    }

    void AddRenderers()
    {
        var materials = List("materials", _figure.Materials.Select(finish => $"{Materials}{finish}.mat"));
        _renderers.Add(Add(null, "Body", new XElement("SkinnedRenderer", materials)));
        var width = _figure.Radius * 2.4f;
        _renderers.Add(Add(_figure.Ground, "Shadow", Quad(new(width, 0.1f + width * 0.1f, 1), "Shadow")));
        foreach (var light in _figure.Lights)
        {
            _renderers.Add(Add(light.Bone, "Glow", Quad(new(light.Size), light.Warm ? "WarmGlow" : "ColdGlow")));
            if (!light.Sparks) continue;
            _sparks.Add(Add(light.Bone, "Sparks", new XAttribute("from", Materials + "Sparks.prefab")));
            _renderers.Add(_sparks[^1]);
        }
    }

    /// <summary>Not on the root, which cutscenes move: a character takes a body that is not at local zero for a push.</summary>
    void AddCollider() => Add(null, "Collider",
        Element("CapsuleCollider",
            ("center", Text(Vector3.UnitY * _figure.Height / 2)),
            ("radius", Round(_figure.Radius * 0.8f)),
            ("height", Round(_figure.Height))),
        Element("Body", ("isKinematic", true), ("useGravity", false)));

    /// <summary>Adds an object below a bone, or below the root, and returns the reference to it.</summary>
    string Add(Bone? parent, string name, params object[] content)
    {
        var child = Element("Object", ("name", name));
        child.Add(content);
        ObjectOf(parent).Add(child);
        return parent is null ? $"#{name}" : $"#{parent.Path}/{name}";
    }

    XElement ObjectOf(Bone? bone)
    {
        if (bone is null) return _root;
        var parent = ObjectOf(bone.Parent);
        if (parent.Elements("Object").FirstOrDefault(child => (string?)child.Attribute("name") == bone.Name) is { } known) return known;
        parent.Add(Element("Object", ("name", bone.Name)));
        return parent.Elements().Last();
    }

    static object[] Quad(Vector3 size, string material) =>
    [
        Element("Transform", ("scale", Text(size))),
        new XElement("MeshRenderer", new XAttribute("mesh", Materials + "Spot.asset"), List("materials", [$"{Materials}{material}.mat"])),
    ];

    static XElement Element(string name, params (string Name, object Value)[] attributes) =>
        new(name, attributes.Select(attribute => new XAttribute(attribute.Name, attribute.Value)));

    static XElement List(string name, IEnumerable<string> items) => new(name, items.Select(item => new XElement("i", item)));

    static string Text(Vector3 v) => $"{Round(v.X)},{Round(v.Y)},{Round(v.Z)}";

    static decimal Round(float value) => decimal.Round((decimal)value, 3);
}
