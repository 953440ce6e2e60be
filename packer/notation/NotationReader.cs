using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Xml;
using System.Xml.Linq;
using Engine;
using Engine.Scenes;

namespace Packer;

/// <summary>
/// Reads one source file. A template that is copied in gets a reader of its own, so that "#" always means the root of
/// the file in which it is written.
/// </summary>
sealed partial class NotationReader
{
    /// <summary>Limits the nesting, because the tree is walked by recursion and no file may overflow the stack.</summary>
    const int MostLevels = 200;

    /// <summary>References and wired calls: they wait until the whole tree is there.</summary>
    readonly List<(XObject At, Action Read)> _later = [];

    /// <summary>The root objects: any number in a scene, one in a template, none in a settings asset.</summary>
    readonly List<Node> _roots = [];

    /// <summary>A template's one root.</summary>
    Node? _root;

    readonly string _file;
    readonly NotationContext _context;
    readonly NotationReader? _copiedInto;

    public NotationReader(string file, NotationContext context, NotationReader? copiedInto = null)
    {
        _file = file;
        _context = context;
        _copiedInto = copiedInto;
    }

    public bool Failed { get; private set; }

    public DraftTree? ReadTree(string text)
    {
        List<DraftRecord> records = [];
        if (Open(text) is { } top) ReadTop(top, records);
        return Failed ? null : DraftNumbers.Give(_roots, records);
    }

    void ReadTop(XElement top, List<DraftRecord> records)
    {
        if (top.Name == "Object")
        {
            _roots.Add(_root = ReadObject(top));
            if (top.Attribute("name") is null && top.Attribute("from") is null) _root.Draft.Name = Path.GetFileNameWithoutExtension(_file);
        }
        else if (top.Name == "Scene") ReadScene(top, records);
        else if (ClassOf(top, top.Name.LocalName, "settings asset", IsAsset) is { } type) records.Add(ReadMembers(top, new(type)));
        // Loops by index, because a wired call with an object argument adds that reference to the list.
        for (var i = 0; i < _later.Count; i++) Try(_later[i].At, _later[i].Read);
    }

    void ReadScene(XElement scene, List<DraftRecord> records)
    {
        Refuse(scene.Attributes(), []);
        foreach (var part in PartsOf(scene))
            if (part.Name == "Object")
                _roots.Add(ReadObject(part));
            else if (ClassOf(part, part.Name.LocalName, "settings record", t => t.IsAssignableTo(typeof(ISceneSettings))) is { } type)
                records.Add(ReadMembers(part, new(type)));
    }

    XElement? Open(string text)
    {
        // No DTDs and no resolver: a source must not read other files or expand entities.
        var settings = new XmlReaderSettings { DtdProcessing = DtdProcessing.Prohibit, XmlResolver = null, IgnoreWhitespace = true };
        try
        {
            CheckDepth(text, settings);
            using var reader = XmlReader.Create(new StringReader(text), settings);
            var top = XDocument.Load(reader, LoadOptions.SetLineInfo).Root!;
            var expected = Path.GetExtension(_file) switch { ".prefab" => "Object", ".scene" => "Scene", _ => top.Name };
            if (top.Name == expected) return top;
            Report(top, $"expected <{expected}> as the outermost element, found <{top.Name}>");
        }
        catch (XmlException e)
        {
            Report(Math.Max(e.LineNumber, 1), e.Message);
        }
        return null;
    }

    /// <summary>Throws <see cref="XmlException"/> when elements are nested too deep.</summary>
    static void CheckDepth(string text, XmlReaderSettings settings)
    {
        using var reader = XmlReader.Create(new StringReader(text), settings);
        while (reader.Read())
            if (reader.NodeType == XmlNodeType.Element && reader.Depth >= MostLevels)
                throw new XmlException($"Elements are nested more than {MostLevels} deep.", null, ((IXmlLineInfo)reader).LineNumber, 1);
    }

    /// <summary>The one fitting class of that name. Reports an error and returns null if there is none or several.</summary>
    Type? ClassOf(XObject at, string name, string what, Func<Type, bool> fits)
    {
        var found = SavedType.Find(name, typeof(object)).Where(fits).ToArray();
        if (found.Length == 1) return found[0];
        if (found.Length > 1) Report(at, $"{name} may be {string.Join(" or ", found.Select(SavedType.NameOf))}; write the full name");
        else
        {
            var known = Modules.All.SelectMany(m => m.GetTypes()).Where(t => !t.IsAbstract && fits(t)).Select(t => t.Name);
            Report(at, $"no {what} is called {name}{NameHint.For(name, known)}");
        }
        return null;
    }

    /// <summary>The child elements. Text between them is reported.</summary>
    IEnumerable<XElement> PartsOf(XElement element)
    {
        foreach (var text in element.Nodes().OfType<XText>()) Report(text, $"unexpected text \"{text.Value.Trim()}\" in <{element.Name}>");
        return element.Elements();
    }

    /// <summary>The child elements called <paramref name="name"/>. Other children and unknown attributes are reported.</summary>
    IEnumerable<XElement> PartsOf(XElement element, string name, params string[] attributes)
    {
        Refuse(element.Attributes(), attributes);
        foreach (var part in PartsOf(element))
            if (part.Name == name) yield return part;
            else Report(part, $"expected <{name}> in <{element.Name}>, found <{part.Name}>");
    }

    /// <summary>Reports the children and unknown attributes of an element that may only have attributes.</summary>
    void Leaf(XElement element, params string[] attributes)
    {
        Refuse(element.Attributes(), attributes);
        foreach (var part in PartsOf(element)) Report(part, $"unexpected <{part.Name}> in <{element.Name}>");
    }

    void Refuse(IEnumerable<XAttribute> attributes, string[] known)
    {
        foreach (var attribute in attributes.Where(a => !known.Contains(a.Name.LocalName)))
        {
            var hint = NameHint.For(attribute.Name.LocalName, known);
            Report(attribute, $"<{attribute.Parent!.Name}> has no attribute {attribute.Name}{hint}");
        }
    }

    /// <summary>Runs one step. A <see cref="FormatException"/> is reported at the element or attribute, and reading goes on.</summary>
    void Try(XObject at, Action read, string about = "")
    {
        try { read(); }
        catch (FormatException e) { Report(at, about + e.Message); }
    }

    void Report(XObject at, string reason) => Report(((IXmlLineInfo)at).LineNumber, reason);

    void Report(int line, string reason)
    {
        for (var reader = this; reader is not null; reader = reader._copiedInto) reader.Failed = true;
        _context.Report(_file, line, reason);
    }

    static bool IsRecord(Type type) => SavedType.KindOf(type) == SavedKind.Record;

    static bool IsAsset(Type type) => type.IsAssignableTo(typeof(EngineObject)) && !IsComponent(type) && type != typeof(SceneObject);

    static bool IsComponent(Type type) => type.IsAssignableTo(typeof(Component));
}
