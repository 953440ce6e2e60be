/*
 * Passes a draft record through the hooks of its class and returns the result as a new draft.
 * RunHooks builds a real object with ToObject, which sets the members and calls AfterLoad, and
 * then ToDraft calls BeforeSave and reads the members back. References can't point at real targets
 * meanwhile, so StandIn makes one placeholder per target, and two dictionaries translate there and
 * back.
 */
using System;
using System.Collections;
using System.Collections.Generic;
using System.IO;
using System.Linq;

namespace Engine;

public sealed partial class TreeWriter
{
    /// <summary>Placeholders for what a hooked object refers to: the tree doesn't exist while it is written.</summary>
    readonly Dictionary<object, EngineObject> _standIns = [];
    /// <summary>
    /// The way back from a placeholder to its target; StandIn fills both dictionaries together.
    /// </summary>
    readonly Dictionary<EngineObject, object> _stoodFor = [];

    /// <summary>
    /// What is to be stored of a record: what its author wrote or, when its class has hooks, what they make of it.
    /// Running the hooks here finds their errors when packing, not at every start of the game.
    /// </summary>
    DraftRecord RunHooks(DraftRecord record, DraftInner? component)
    {
        // A record without hooks keeps just the members that were set, while a hooked one comes
        // back with all saved members of its class.
        if (!record.Type.IsAssignableTo(typeof(ISavedHooks))) return record;
        try { return ToDraft(ToObject(record, component is null ? Make(record.Type) : StandIn(component))); }
        catch (Exception e) { throw new InvalidDataException($"{record.Type.Name}: {e.Message}", e); }
    }

    object ToObject(DraftRecord record, object o)
    {
        // ToValue finishes inner records first, so their AfterLoad has run before that of the
        // record holding them.
        foreach (var (name, value) in record.Values)
            if (SavedType.Of(record.Type).Member(name) is { } member) member.Set(o, ToValue(value, member.Type));
        (o as ISavedHooks)?.AfterLoad();
        return o;
    }

    object? ToValue(object? value, Type type) => value switch
    {
        DraftRecord record => ToObject(record, Make(record.Type)),
        DraftList list => ToList(list, type),
        DraftInner or AssetReference => StandIn(value),
        _ => value,
    };

    IList ToList(DraftList list, Type type)
    {
        var element = SavedType.ElementOf(type)!;
        var array = Array.CreateInstance(element, list.Count);
        for (var i = 0; i < list.Count; i++) array.SetValue(ToValue(list[i], element), i);
        // The variable is typed Array, so even a string[] is passed as one constructor argument
        // and not spread over several.
        return type.IsArray ? array : (IList)Activator.CreateInstance(type, array)!;
    }

    DraftRecord ToDraft(object o)
    {
        (o as ISavedHooks)?.BeforeSave();
        var record = new DraftRecord(o.GetType());
        foreach (var member in SavedType.Of(o.GetType()).Members) record.Values[member.Name] = ToDraft(member.Get(o), member.Kind);
        return record;
    }

    object? ToDraft(object? value, SavedKind kind)
    {
        switch (value)
        {
            case null: return null;
            // An object that isn't a placeholder, such as one that a hook created, has no target
            // and is stored as null.
            case EngineObject o: return _stoodFor.GetValueOrDefault(o);
            case IList list when kind == SavedKind.List:
                var draft = new DraftList();
                foreach (var item in list) draft.Add(item is null ? null : ToDraft(item, SavedType.KindOf(item.GetType())!.Value));
                return draft;
            default: return kind == SavedKind.Record ? ToDraft(value) : value;
        }
    }

    EngineObject StandIn(object target)
    {
        if (_standIns.TryGetValue(target, out var standIn)) return standIn;
        var type = target switch
        {
            DraftInner { Component: >= 0 } inner => _tree.Objects[inner.Object].Components[inner.Component].Type,
            DraftInner => typeof(SceneObject),
            _ => ((AssetReference)target).Type,
        };
        standIn = (EngineObject)Make(type);
        // Puts a component on an object of its own, so that hooks can reach one through it.
        if (standIn is Component component) new SceneObject(new Transform()).AttachRaw(component);
        _stoodFor.Add(standIn, target);
        return _standIns[target] = standIn;
    }

    static object Make(Type type) =>
        type == typeof(SceneObject) ? new SceneObject(new Transform()) : Activator.CreateInstance(type, nonPublic: true)!;
}
