/*
 * Reads wired events: an element with <call> children becomes a record whose "calls" list holds a
 * WiredCall for each. While the tree is read the calls are only created; filling them waits in
 * _later, because a target may stand further down in the file. Then Wire finds the target,
 * MessageOf picks the method on it, and Hand checks the argument against the method's parameter
 * and stores it.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using System.Reflection;
using System.Xml.Linq;
using Engine;
using Engine.Events;

namespace Packer;

sealed partial class NotationReader
{
    /// <summary>The attributes that hand a value to the called method; at most one of them is written.</summary>
    static readonly (string Name, WiredArgument Argument)[] s_arguments =
    [
        ("int", WiredArgument.Int), ("float", WiredArgument.Float), ("text", WiredArgument.Text),
        ("bool", WiredArgument.Bool), ("object", WiredArgument.Object), ("pass", WiredArgument.Value),
    ];

    DraftRecord ReadEvent(XElement element, Type type)
    {
        var calls = new DraftList();
        foreach (var part in PartsOf(element, "call"))
        {
            Leaf(part, ["target", "method", .. s_arguments.Select(a => a.Name)]);
            // The empty call joins the list at once, which keeps the order of the file. What Wire
            // throws later is reported at this <call>.
            var call = new DraftRecord(typeof(WiredCall));
            calls.Add(call);
            _later.Add((part, () => Wire(call, part, FirstValue(type))));
        }
        return new(type) { Values = { ["calls"] = calls } };
    }

    void Wire(DraftRecord call, XElement element, Type? eventValue)
    {
        var target = new Link();
        var path = Needed("target");
        var method = Needed("method");
        if (!path.StartsWith('#')) throw ValueText.Expected("a target that begins with #", path);
        // EngineObject is no component class, so "#door" leaves Component at -1 and MessageOf may
        // choose the place; "#door:Type" fixes it. Node stays null if the target is missing in an
        // incomplete object, and the call is then dropped without a further error.
        Find(path, typeof(EngineObject), target);
        if (target.Node is null || MessageOf(target, method) is not { } message) return;
        call.Values["target"] = target;
        call.Values["method"] = method;

        var given = Array.FindAll(s_arguments, a => element.Attribute(a.Name) is not null);
        if (given.Length > 1)
            throw new FormatException($"expected one value at most, found {string.Join(" and ", given.Select(a => a.Name))}");
        if (given.Length == 0 && message.Parameter is not null)
            throw new FormatException($"{method} takes {message.Parameter.Name}, given nothing");
        if (given.Length == 1) Hand(call, element.Attribute(given[0].Name)!, given[0].Argument, message.Parameter, eventValue);

        string Needed(string name) => element.Attribute(name)?.Value ?? throw new FormatException($"<call> needs {name}");
    }

    /// <summary>Stores the method's argument: a constant, or the mark that the event's own value is passed on.</summary>
    void Hand(DraftRecord call, XAttribute value, WiredArgument argument, Type? wanted, Type? eventValue)
    {
        // For "object" the given type is the wanted class itself if that is an engine object, so
        // that the reference is read and checked as that class. For "pass" it is null when the
        // event has no value; IsAssignableFrom(null) is false, so that ends in the error below.
        var given = argument switch
        {
            WiredArgument.Int => typeof(int),
            WiredArgument.Float => typeof(float),
            WiredArgument.Text => typeof(string),
            WiredArgument.Bool => typeof(bool),
            WiredArgument.Value => eventValue,
            _ => typeof(EngineObject).IsAssignableFrom(wanted) ? wanted : typeof(EngineObject),
        };
        if (wanted is null || !wanted.IsAssignableFrom(given))
            throw new FormatException(
                $"{call.Values["method"]} takes {wanted?.Name ?? "nothing"}, given {given?.Name ?? "an event without value"}");
        call.Values["pass"] = argument;
        // A constant is stored under its attribute's name: int="3" gives "pass" = Int and "int" =
        // 3. With pass="value" only the mark is stored.
        if (argument != WiredArgument.Value) call.Values[value.Name.LocalName] = ReadText(value, value.Value, given!);
        else if (value.Value != "value") throw ValueText.Expected("pass=\"value\"", value.Value);
    }

    /// <summary>
    /// Finds the method. For an object it tries the object itself, then its components, and points the link at the match.
    /// </summary>
    static Engine.Message? MessageOf(Link target, string method)
    {
        var components = target.Node!.Draft.Components;
        // Place -1 is the object itself, so an object with two components is searched as -1, 0, 1.
        // The first match wins, which makes the order of the components count.
        int[] places = target.Component >= 0 ? [target.Component] : [-1, .. Enumerable.Range(0, components.Count)];
        foreach (var place in places)
        {
            if (Messages.Find(TypeAt(place), method) is not { } message) continue;
            target.Component = place;
            return message;
        }
        // The method may belong to the part that couldn't be read, so null ends Wire quietly.
        if (target.Node.Incomplete) return null;
        var hint = NameHint.For(method, places.SelectMany(place => MarkedNames(TypeAt(place))));
        throw new FormatException($"nothing on \"{target.Node.Draft.Name}\" can be called by the name {method}{hint}");

        Type TypeAt(int place) => place < 0 ? typeof(SceneObject) : components[place].Type;
    }

    /// <summary>
    /// Serves only the hint in the error; whether a method can be called is decided by
    /// Messages.Find.
    /// </summary>
    static IEnumerable<string> MarkedNames(Type type) =>
        type.GetMembers(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic)
            .Where(m => m.IsDefined(typeof(MessageAttribute)))
            .Select(m => m.Name);

    /// <summary>The type of an event's first value; null for an event without values.</summary>
    static Type? FirstValue(Type type) =>
        type == typeof(WiredEvent) ? null
        : type.IsGenericType ? type.GenericTypeArguments[0]
        : type.BaseType is { } parent ? FirstValue(parent)
        : null;
}
