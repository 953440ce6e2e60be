/*
 * Turns attributes and elements into the values of a record's members, led by each member's type.
 * ReadMembers looks the member up and hands its type to ReadText for an attribute or to ReadValue
 * for an element, which goes on into lists and nested records. A FormatException is caught for
 * each member or list item, so one bad value doesn't keep the rest from being read. References
 * into the tree and event calls are only begun here and finished from _later.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using System.Xml.Linq;
using Engine;
using Engine.Events;

namespace Packer;

sealed partial class NotationReader
{
    /// <summary>Fills a component, record or asset: simple values are attributes, the rest are elements.</summary>
    DraftRecord ReadMembers(XElement element, DraftRecord record, XAttribute? without = null)
    {
        // Covers this element alone: a copied value may be overridden, but one name as both
        // attribute and child element is an error.
        var given = new HashSet<string>();
        foreach (var attribute in element.Attributes().Where(a => a != without))
            Set(attribute, attribute.Name.LocalName, type => ReadText(attribute, attribute.Value, type));
        foreach (var part in PartsOf(element)) Set(part, part.Name.LocalName, type => ReadValue(part, type));
        return record;

        void Set(XObject at, string name, Func<Type, object?> read)
        {
            // The record's class decides, not the element's name, so a <Transform> that is read
            // into a RectTransform may set the members of both.
            var type = SavedType.Of(record.Type);
            if (type.Member(name) is not { } member)
                Report(at, $"{record.Type.Name} has no member {name}{NameHint.For(name, type.Members.Select(m => m.Name))}");
            else if (!given.Add(name))
                Report(at, $"{name} is given twice");
            else
                Try(at, () => record.Values[name] = read(member.Type), name + ": ");
        }
    }

    object? ReadText(XObject at, string text, Type type) =>
        SavedType.KindOf(type) == SavedKind.Reference ? ReadReference(at, text, type)
        : type.IsGenericType && type.GetGenericTypeDefinition() == typeof(Range<>) ? ReadRange(at, text, type)
        : ValueText.Read(text, type, _context.Layers);

    DraftRecord ReadRange(XObject at, string text, Type type)
    {
        // A single number serves as both limits: "1..5" gives 1 and 5, "3" gives 3 and 3.
        var limits = text.Split("..", 2);
        var limitType = type.GetGenericArguments()[0];
        return new(type) { Values = { ["from"] = ReadText(at, limits[0], limitType), ["to"] = ReadText(at, limits[^1], limitType) } };
    }

    object? ReadValue(XElement element, Type type)
    {
        switch (SavedType.KindOf(type))
        {
            // An event is a record by kind, but its children are calls and not members, so it must
            // be told apart first.
            case SavedKind.Record: return type.IsAssignableTo(typeof(EventBase)) ? ReadEvent(element, type) : ReadRecord(element, type);
            case SavedKind.List: return ReadList(element, SavedType.ElementOf(type)!);
            case SavedKind.Curve: return ReadCurve(element);
        }
        // What remains is a simple value or a reference written as an element, which may hold
        // nothing but text.
        Refuse(element.Attributes(), []);
        foreach (var part in element.Elements()) Report(part, $"expected text in <{element.Name}>, found <{part.Name}>");
        return ReadText(element, element.Value, type);
    }

    DraftList ReadList(XElement element, Type type)
    {
        var list = new DraftList();
        // An item that can't be read is left out and later ones move up; the error has marked the
        // file as failed, so ReadTree gives no tree.
        foreach (var item in PartsOf(element, "i")) Try(item, () => list.Add(ReadValue(item, type)));
        return list;
    }

    /// <summary>The attribute "type" may name a derived class, unless the record has a member called "type" of its own.</summary>
    DraftRecord? ReadRecord(XElement element, Type type)
    {
        var named = SavedType.Of(type).Member("type") is null ? element.Attribute("type") : null;
        if (named is null && type.IsAbstract) throw new FormatException($"expected type=\"...\" with a kind of {type.Name}");
        var own = named is null ? type : ClassOf(named, named.Value, type.Name, t => IsRecord(t) && t.IsAssignableTo(type));
        // "type" has done its work and is kept from ReadMembers, which would report it as an
        // unknown member.
        return own is null ? null : ReadMembers(element, new(own), named);
    }
}
