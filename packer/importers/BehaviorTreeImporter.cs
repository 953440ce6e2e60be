/*
 * Turns the XML of a tree file into a BTAsset whose one value is a protobuf-serialised tree of
 * nodes. Import loads the XML, Read builds the records by reflection and calls itself for nested
 * ones, and Value converts the text of attributes. SignatureOf fills in an action's signature once
 * its other members are set. A Fault carries the line of the offending element or attribute up
 * through the recursion to Import, which reports it and returns no asset.
 */
using System;
using System.Collections;
using System.Collections.Generic;
using System.Globalization;
using System.IO;
using System.Linq;
using System.Xml;
using System.Xml.Linq;
using Engine;
using GNBehaviorTree;
using ProtoBuf;

namespace Packer;

/// <summary>
/// Behaviour trees: the records of their nodes, written as a template writes its own. An action's signature is worked out from the method
/// that it names. The game finds a tree under its path with ".asset".
/// </summary>
[Importer(".tree")]
sealed class BehaviorTreeImporter : IImporter
{
    /// <summary>No deeper than the game's reader goes.</summary>
    const int MostLevels = 200;

    sealed class Fault(int line, string reason) : Exception(reason)
    {
        public int Line { get; } = line;
    }

    public IEnumerable<PackAsset> Import(SourceFile file, Pack pack)
    {
        try
        {
            var top = XDocument.Load(file.File, LoadOptions.SetLineInfo).Root!;
            using var blob = new MemoryStream();
            Serializer.Serialize(blob, (PBBTNode)Read(top, typeof(PBBTNode), depth: 0));
            var bytes = new DraftList();
            bytes.AddRange(blob.ToArray().Cast<object>());
            var asset = new DraftRecord(typeof(BTAsset)) { Values = { [nameof(BTAsset.serializedPBBehaviorTree)] = bytes } };
            return [new(file, Path.ChangeExtension(file.Path, ".asset"), asset)];
        }
        catch (XmlException e) { pack.Errors.Add(file.File, Math.Max(e.LineNumber, 1), e.Message); }
        catch (Fault e) { pack.Errors.Add(file.File, e.Line, e.Message); }
        return [];
    }

    /// <summary>An attribute for each value, a child element for each record, and one with an &lt;i&gt; for each entry of a list.</summary>
    static object Read(XElement element, Type type, int depth)
    {
        // The top element has depth 0, so a record at depth 200 is still read and one at 201 is
        // refused. Records in single members count as levels too, not only the entries of lists.
        if (depth > MostLevels) throw Wrong(element, $"Nodes are nested more than {MostLevels} deep");
        object record = Activator.CreateInstance(type)!;
        foreach (var attribute in element.Attributes())
        {
            var member = type.GetProperty(attribute.Name.LocalName);
            // A read-only property can't be set, and one that holds a record can't be read from
            // text; a record has to be a child element.
            if (member is not { CanWrite: true } || member.PropertyType.IsAssignableTo(typeof(Extensible)))
                throw Wrong(attribute, $"{type.Name} has no value {attribute.Name}");
            // Bad text shows up as one of three exceptions: "abc" for a number is a
            // FormatException, 99999999999 for an int an OverflowException, and an unknown BTType
            // name an ArgumentException.
            try { member.SetValue(record, Value(member.Name, attribute.Value, member.PropertyType)); }
            catch (Exception e) when (e is FormatException or ArgumentException or OverflowException)
            {
                throw Wrong(attribute, $"{attribute.Name}: {e.Message}");
            }
        }
        foreach (var part in element.Elements())
        {
            var member = type.GetProperty(part.Name.LocalName) ?? throw Wrong(part, $"{type.Name} has no member {part.Name}");
            // Lists are tested first because they are filled in place through the getter and need
            // no setter. The type of the entries comes from the list's generic argument; their
            // element names aren't looked at.
            if (member.GetValue(record) is IList list)
                foreach (var entry in part.Elements()) list.Add(Read(entry, member.PropertyType.GetGenericArguments()[0], depth + 1));
            else if (member.PropertyType.IsAssignableTo(typeof(Extensible)))
                member.SetValue(record, Read(part, member.PropertyType, depth + 1));
            else
                throw Wrong(part, $"{part.Name} is a value of {type.Name}: write it as an attribute");
        }
        // This has to follow both loops, since the lookup needs script, scriptPath and method. A
        // signature other than 0 that the file gives itself is kept.
        if (record is PBBTAction { actionSig: 0 } action) action.actionSig = SignatureOf(action, element);
        return record;
    }

    /// <summary>A node's kind is written as its name.</summary>
    static object Value(string member, string text, Type type) =>
        member == nameof(PBBTNode.btType) ? (int)Enum.Parse<BTType>(text) : Convert.ChangeType(text, type, CultureInfo.InvariantCulture);

    /// <summary>
    /// Lets the engine's own Action resolve the method: script and method name go in, and
    /// methodInfo comes out, or null if there is no such method.
    /// </summary>
    static int SignatureOf(PBBTAction action, XElement at)
    {
        var call = new GNBehaviorTree.Action();
        call.SetScript(action.script ?? "", action.scriptPath ?? "", null);
        call.methodName = action.method;
        return call.methodInfo is { } method ? BTUtils.GenMethodSig(method) : throw Wrong(at, $"{action.script} has no action {action.method}");
    }

    static Fault Wrong(IXmlLineInfo at, string reason) => new(at.LineNumber, reason);
}
