/*
 * Builds nodes from <Object> elements. ReadObject starts with an empty node or with a copy that
 * another reader makes of a template, and Override then lays the written attributes, children and
 * components over it. ReadChild and ReadComponent first look for a part that is there already and
 * add one only if none is left. The set "given" belongs to one call of Override and holds the
 * nodes and records that its element has already used.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using System.Xml.Linq;
using Engine;

namespace Packer;

sealed partial class NotationReader
{
    static readonly string[] s_objectAttributes = ["name", "layer", "tag", "active", "from"];

    Node ReadObject(XElement element)
    {
        var node = element.Attribute("from") is { } from ? CopyIn(from) : new Node();
        Override(node, element);
        return node;
    }

    /// <summary>Sets on an object what is written here and leaves the rest as it is.</summary>
    void Override(Node node, XElement element)
    {
        Refuse(element.Attributes(), s_objectAttributes);
        foreach (var attribute in element.Attributes())
            Try(attribute, () => SetOn(node.Draft, attribute.Name.LocalName, attribute.Value), attribute.Name + ": ");
        // Tracks what has been overridden, so that the second element of a name or class overrides the second copied one.
        var given = new HashSet<object>();
        foreach (var part in PartsOf(element))
            if (part.Name == "Object") ReadChild(node, part, given);
            else ReadComponent(node, part, given);
    }

    /// <summary>
    /// "from" matches no branch, because ReadObject and ReadChild deal with it; unknown names also
    /// pass through, as Refuse has reported them.
    /// </summary>
    void SetOn(DraftObject draft, string attribute, string value)
    {
        if (attribute == "name") draft.Name = value;
        else if (attribute == "tag") draft.Tag = value;
        else if (attribute == "layer") draft.Layer = ValueText.Layer(value, _context.Layers);
        else if (attribute == "active") draft.Active = (bool)ValueText.Read(value, typeof(bool), _context.Layers);
    }

    void ReadChild(Node parent, XElement element, HashSet<object> given)
    {
        var name = element.Attribute("name")?.Value;
        // With two copied children called Leg, a third <Object name="Leg"> finds both in "given"
        // and becomes a new child.
        var child = parent.Children.Find(c => c.Draft.Name == name && !given.Contains(c));
        if (child is null) parent.Children.Add(child = ReadObject(element));
        else if (element.Attribute("from") is not { } from) Override(child, element);
        else Report(from, $"{name} is there already, in the template that was copied; a second copy needs another name");
        given.Add(child);
    }

    void ReadComponent(Node node, XElement element, HashSet<object> given)
    {
        if (ClassOf(element, element.Name.LocalName, "component", IsComponent) is not { } type)
        {
            node.Incomplete = true;
            return;
        }
        var components = node.Draft.Components;
        // The transform stays at index 0, so links that hold a component's index remain right when
        // it is replaced. If it was already written in this element, its mark must move to the new
        // record, or a second transform would go unnoticed.
        if (type.IsAssignableTo(typeof(INeedsRect)) && components[0].Type == typeof(Transform))
        {
            var plain = components[0];
            components[0] = Widened(plain, typeof(RectTransform));
            if (given.Remove(plain)) given.Add(components[0]);
        }
        // A transform goes to index 0 even if that is used already, which leads to the error
        // below. Other classes must match exactly; -1 means that a new component is added at the
        // end. A <Transform> written for a RectTransform sets its members and keeps the derived
        // class.
        var index = type.IsAssignableTo(typeof(Transform)) ? 0 : components.FindIndex(c => c.Type == type && !given.Contains(c));
        if (index < 0) components.Add(new(type));
        else if (given.Contains(components[index]))
            Report(element, $"an object has only one transform, this one is a {components[index].Type.Name} already");
        else if (type.IsSubclassOf(components[index].Type)) components[index] = Widened(components[index], type);
        given.Add(ReadMembers(element, components[index < 0 ? ^1 : index]));
    }

    /// <summary>Replaces a transform by one of a derived class with the same values.</summary>
    static DraftRecord Widened(DraftRecord transform, Type heir)
    {
        var wide = new DraftRecord(heir);
        foreach (var (name, value) in transform.Values) wide.Values.Add(name, value);
        return wide;
    }

    /// <summary>The tree of another template, with its references already settled among its own objects.</summary>
    Node CopyIn(XAttribute from)
    {
        // Each copy is read anew and so has nodes of its own that can be overridden. After an
        // error the empty, incomplete node lets the caller go on reading what is written around
        // it.
        var path = AssetPath(from.Value);
        if (!_context.AssetsAt(path).Contains(typeof(SceneObject)) || _context.TemplateAt(path) is not var (source, text))
            Report(from, $"from: no template lies at \"{path}\"");
        else if (IsInside(source))
            Report(from, $"from: leads back to {source}, which is being copied");
        else if (new NotationReader(source, _context, this).ReadTemplate(text) is { } root)
            return root;
        return new Node { Incomplete = true };
    }

    /// <summary>
    /// Null if Open reported an error or the outermost element is no &lt;Object&gt;.
    /// </summary>
    Node? ReadTemplate(string text)
    {
        if (Open(text) is { } top) ReadTop(top, []);
        return _root;
    }

    /// <summary>
    /// Follows the chain of readers that are still at work, beginning with this one: if A copies B
    /// and B copies A, B's reader meets A here. Copying one template twice side by side is no loop.
    /// </summary>
    bool IsInside(string source)
    {
        for (var reader = this; reader is not null; reader = reader._copiedInto)
            if (reader._file == source) return true;
        return false;
    }
}
