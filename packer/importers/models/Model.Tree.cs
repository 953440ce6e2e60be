/*
 * Writes the template's tree as XML from the model's nodes. Place runs first, from the
 * constructor, and records a path for each node from the roots down. DescribeTree walks the nodes
 * again, and takes object names and bone references from those paths; clips use them too, so all
 * three agree.
 */
using System.Collections.Generic;
using System.Linq;
using System.Xml.Linq;
using Engine;
using SharpGLTF.Schema2;
using ModelNode = SharpGLTF.Schema2.Node;

namespace Packer;

sealed partial class Model
{
    /// <summary>The path of each node below the template's root.</summary>
    readonly Dictionary<ModelNode, string> _places = [];

    /// <summary>
    /// Names are given out anew for each group of siblings. A child "Arm" of "Body" gets the path
    /// "Body/Arm".
    /// </summary>
    void Place(IEnumerable<ModelNode> nodes, string above = "")
    {
        var names = new ModelNames();
        foreach (var node in nodes)
        {
            _places.Add(node, above + names.Give(node.Name, "Object"));
            Place(node.VisualChildren, _places[node] + "/");
        }
    }

    /// <summary>
    /// The Animator appears under the same condition as the controller in Assets, so its reference
    /// has a target.
    /// </summary>
    XElement DescribeTree() => new("Object",
        _source.LogicalAnimations.Count > 0 ? new XElement("Animator", new XAttribute("controller", _path + ".asset")) : null,
        _source.LogicalNodes.Where(node => node.VisualParent is null).Select(Describe));

    XElement Describe(ModelNode node)
    {
        var local = node.LocalTransform.GetDecomposed();
        // The name is the end of the recorded path, not node.Name, which may be missing or differ
        // from the name given.
        return new("Object", new XAttribute("name", _places[node].Split('/')[^1]),
            new XElement("Transform",
                new XAttribute("position", Text(_space.Place(local.Translation))),
                new XAttribute("rotation", Text(ModelSpace.Rotation(local.Rotation).EulerAngles)),
                new XAttribute("scale", Text(new(local.Scale.X, local.Scale.Y, local.Scale.Z)))),
            node.Mesh is null ? null : DescribeRenderer(node),
            node.VisualChildren.Select(Describe));
    }

    /// <summary>
    /// A new pair of mesh and skin finds its entry because tuples compare by value. Materials
    /// follow the order of the primitives, which is also that of the submeshes.
    /// </summary>
    XElement DescribeRenderer(ModelNode node) => new(node.Skin is null ? nameof(MeshRenderer) : nameof(SkinnedRenderer),
        new XAttribute("mesh", _paths[(node.Mesh, (Skin?)node.Skin)]),
        node.Skin is null ? null : List("bones", node.Skin.Joints.Select(joint => "#" + _places[joint])),
        List("materials", node.Mesh.Primitives.Select(part => _paths[part.Material])));

    static XElement List(string name, IEnumerable<object> items) => new(name, items.Select(item => new XElement("i", item)));

    static string Text(Vector3 v) => $"{v.x},{v.y},{v.z}";
}
