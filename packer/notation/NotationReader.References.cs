/*
 * Reads references and checks that they fit the wanted type. Text without "#" is an asset's path
 * and is looked up at once through the context. Text with "#" gives an empty Link, which Find
 * fills when ReadTop works through _later: it walks down the names with Child and picks a
 * component with ComponentOn. Both throw a FormatException for a wrong name, but answer null or -1
 * if the object is incomplete, since its error was reported before.
 */
using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using System.Xml.Linq;
using Engine;

namespace Packer;

sealed partial class NotationReader
{
    /// <summary>Null, an asset reference or, for "#…", a <see cref="Link"/> that is resolved when all objects are known.</summary>
    object? ReadReference(XObject at, string text, Type type)
    {
        if (text.Length == 0) return null;
        if (text[0] != '#') return Asset(AssetPath(text), type);
        // Only scene objects and components lie in the tree, so a member of another type can't be
        // given a "#" path.
        if (!IsComponent(type) && !type.IsAssignableFrom(typeof(SceneObject)))
            throw ValueText.Expected($"the path of an asset ({type.Name})", text);
        var link = new Link();
        _later.Add((at, () => Find(text, type, link)));
        return link;
    }

    AssetReference Asset(string path, Type type)
    {
        var found = _context.AssetsAt(path);
        if (found.Count == 0) throw new FormatException($"no asset lies at \"{path}\"");
        // A member that wants a component may name a template; the classes on the template's root
        // then take the place of the asset's own.
        if (IsComponent(type) && found.Contains(typeof(SceneObject))) found = [.. RootComponents(path, [])];
        return found.FirstOrDefault(type.IsAssignableFrom) is { } own ? new(path, own)
            : throw new FormatException($"expected {type.Name}, \"{path}\" holds {string.Join(", ", found.Select(t => t.Name))}");
    }

    /// <summary>The component classes on a template's root. The rest isn't read, because two templates may refer to each other.</summary>
    IEnumerable<Type> RootComponents(string path, HashSet<string> seen)
    {
        // A path seen before gives nothing, which ends the recursion when templates copy each
        // other. Classes from the copied template come first, and Transform is added last because
        // every object has one.
        if (!seen.Add(path) || _context.TemplateAt(path) is not var (source, text)) return [];
        if (new NotationReader(source, _context, this).Open(text) is not { } top) return [];
        var copied = top.Attribute("from") is { } from ? RootComponents(AssetPath(from.Value), seen) : [];
        return [.. copied, .. top.Elements().SelectMany(part => SavedType.Find(part.Name.LocalName, typeof(Component))), typeof(Transform)];
    }

    /// <summary>Resolves "#a/b[2]:Type[2]". If the target is missing in an incomplete object, the link stays empty.</summary>
    void Find(string text, Type type, Link link)
    {
        // The search starts after the last slash, so a colon in an earlier name doesn't count.
        // "#a/b[2]:Type[2]" splits into "a/b[2]" and "Type[2]"; "#" alone leaves an empty path,
        // which means the root.
        var colon = text.IndexOf(':', text.LastIndexOf('/') + 1);
        var path = colon < 0 ? text[1..] : text[1..colon];
        var node = _root;
        foreach (var part in path.Length == 0 ? [] : path.Split('/'))
            if ((node = Child(node, part)) is null) return;
        if (node is null) throw ValueText.Expected("an object's path, for only a template has a root", text);

        // Without a colon, and for a type that is no component, Component stays -1 and the link
        // means the object itself.
        if (colon >= 0 || IsComponent(type))
        {
            link.Component = ComponentOn(node, colon < 0 ? "" : text[(colon + 1)..], type);
            if (link.Component < 0) return;
        }
        link.Node = node;
    }

    /// <summary>
    /// In a scene there is no root, so the first name is sought among _roots; in a template it is
    /// sought among the root's children. Of three objects called Leg, "Leg[2]" gives named[1],
    /// while plain "Leg" is an error.
    /// </summary>
    Node? Child(Node? parent, string part)
    {
        var (name, number) = Numbered(part);
        var around = parent?.Children ?? _roots;
        var named = around.FindAll(node => node.Draft.Name == name);
        if (number == 0 && named.Count > 1)
            throw new FormatException($"{named.Count} objects are called \"{name}\"; write {name}[1] to {name}[{named.Count}]");
        if (named.Count >= Math.Max(number, 1)) return named[Math.Max(number, 1) - 1];
        if (parent is { Incomplete: true }) return null;
        var place = parent is null ? "the scene" : $"\"{parent.Draft.Name}\"";
        throw new FormatException($"{place} holds no \"{part}\"{NameHint.For(name, around.Select(node => node.Draft.Name))}");
    }

    /// <summary>The index of the first fitting component, or of the numbered one; -1 if it is missing on an incomplete object.</summary>
    static int ComponentOn(Node node, string part, Type type)
    {
        // A written name and the wanted type must both fit. The result is the place among all
        // components, not among the fitting ones: on Transform, Box, Box, "Box[2]" gives 2.
        var (name, number) = Numbered(part);
        var components = node.Draft.Components;
        var fitting = components.Index()
            .Where(c => type.IsAssignableFrom(c.Item.Type) && (name.Length == 0 || IsCalled(c.Item.Type, name)))
            .Select(c => c.Index)
            .ToArray();
        if (fitting.Length >= Math.Max(number, 1)) return fitting[Math.Max(number, 1) - 1];
        if (node.Incomplete) return -1;
        var hint = NameHint.For(name, components.Select(c => c.Type.Name));
        throw new FormatException($"\"{node.Draft.Name}\" has no component {(part.Length == 0 ? type.Name : part)}{hint}");
    }

    /// <summary>
    /// Base classes count too, so a component can be addressed by the name of a class that it
    /// derives from.
    /// </summary>
    static bool IsCalled(Type? type, string name) =>
        type is not null && (type.Name == name || SavedType.NameOf(type) == name || IsCalled(type.BaseType, name));

    /// <summary>"a[2]" is the second a; 0 when no number is given.</summary>
    static (string Name, int Number) Numbered(string text)
    {
        // Brackets without plain digits are part of the name: "a[x]" gives ("a[x]", 0).
        // NumberStyles.None refuses signs and blanks, so no number is negative.
        var open = text.LastIndexOf('[');
        if (open < 0 || !text.EndsWith(']')) return (text, 0);
        var digits = text.AsSpan(open + 1, text.Length - open - 2);
        return int.TryParse(digits, NumberStyles.None, CultureInfo.InvariantCulture, out var number) ? (text[..open], number) : (text, 0);
    }

    /// <summary>
    /// "Sounds/Creak.wav" and "ProjectRes/Sounds/Creak.wav" both become
    /// "Assets/ProjectRes/Sounds/Creak.wav".
    /// </summary>
    static string AssetPath(string text)
    {
        var prefix = text.StartsWith("Assets/") ? "" : text.StartsWith("ProjectRes/") ? "Assets/" : "Assets/ProjectRes/";
        return (prefix + text).Replace('\\', '/');
    }
}
