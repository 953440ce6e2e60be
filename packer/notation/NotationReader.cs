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
    /// <summary>The tree is walked by recursion; no file may use up the stack.</summary>
    const int MostLevels = 200;

    /// <summary>References and wired calls: they wait until the whole tree is there.</summary>
    readonly List<(XObject At, Action Read)> _later = [];

    /// <summary>The objects that stand in no other: any number in a scene, none in a settings asset.</summary>
    readonly List<Node> _roots = [];

    /// <summary>A template's one root.</summary>
    Node? _root;

    readonly string _file;
    readonly NotationContext _context;
    readonly NotationReader? _copiedInto;

    public NotationReader(string file, NotationContext context, NotationReader? copiedInto = null) =>
        (_file, _context, _copiedInto) = (file, context, copiedInto);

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
        // A wired call can add the reference that it hands over.
        for (var i = 0; i < _later.Count; i++) Try(_later[i].At, _later[i].Read);
    }

    void ReadScene(XElement scene, List<DraftRecord> records)
    {
        Refuse(scene.Attributes(), []);
        foreach (var part in PartsOf(scene))
            if (part.Name == "Object") _roots.Add(ReadObject(part));
            else if (ClassOf(part, part.Name.LocalName, "settings record", t => t.IsAssignableTo(typeof(ISceneSettings))) is { } type) records.Add(ReadMembers(part, new(type)));
    }

    XElement? Open(string text)
    {
        // Nothing in a source may reach for other files or grow while it is read.
        var settings = new XmlReaderSettings { DtdProcessing = DtdProcessing.Prohibit, XmlResolver = null, IgnoreWhitespace = true };
        try
        {
            using (var levels = XmlReader.Create(new StringReader(text), settings))
                while (levels.Read())
                    if (levels.NodeType == XmlNodeType.Element && levels.Depth >= MostLevels) throw new XmlException($"Elements are nested more than {MostLevels} deep.", null, ((IXmlLineInfo)levels).LineNumber, 1);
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

    /// <summary>The class that an author means, none when it was reported.</summary>
    Type? ClassOf(XObject at, string name, string what, Func<Type, bool> fits)
    {
        var found = SavedType.Find(name, typeof(object)).Where(fits).ToArray();
        if (found.Length == 1) return found[0];
        Report(at, found.Length > 1
            ? $"{name} may be {string.Join(" or ", found.Select(SavedType.NameOf))}; write the full name"
            : $"no {what} is called {name}{NameHint.For(name, Modules.All.SelectMany(m => m.GetTypes()).Where(t => !t.IsAbstract && fits(t)).Select(t => t.Name))}");
        return null;
    }

    /// <summary>The elements in it. Text between them is a mistake.</summary>
    IEnumerable<XElement> PartsOf(XElement element)
    {
        foreach (var text in element.Nodes().OfType<XText>()) Report(text, $"unexpected text \"{text.Value.Trim()}\" in <{element.Name}>");
        return element.Elements();
    }

    /// <summary>The elements of the one name that may stand in it.</summary>
    IEnumerable<XElement> PartsOf(XElement element, string name, params string[] attributes)
    {
        Refuse(element.Attributes(), attributes);
        foreach (var part in PartsOf(element))
            if (part.Name == name) yield return part;
            else Report(part, $"expected <{name}> in <{element.Name}>, found <{part.Name}>");
    }

    /// <summary>An element with attributes only.</summary>
    void Leaf(XElement element, params string[] attributes)
    {
        Refuse(element.Attributes(), attributes);
        foreach (var part in PartsOf(element)) Report(part, $"unexpected <{part.Name}> in <{element.Name}>");
    }

    void Refuse(IEnumerable<XAttribute> attributes, string[] known)
    {
        foreach (var attribute in attributes.Where(a => !known.Contains(a.Name.LocalName)))
            Report(attribute, $"<{attribute.Parent!.Name}> has no attribute {attribute.Name}{NameHint.For(attribute.Name.LocalName, known)}");
    }

    /// <summary>Does one part of the work; what is wrong with it is reported, and the rest goes on.</summary>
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
