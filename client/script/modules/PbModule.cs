using System;

namespace Scripting;

/// <summary>The module "pb": Protocol Buffers records as Lua tables, according to the schemas that a state's scripts have loaded.</summary>
sealed partial class PbModule
{
    /// <summary>The limit for the nesting of records. It also stops the encoding of a table that contains itself.</summary>
    public const int Deepest = 100;

    readonly PbSchema _schema = new();
    readonly PbValues _values;
    readonly PbEncoder _encoder;

    PbModule(LuaState state)
    {
        _values = new(_schema);
        _encoder = new(_schema);
        _makeIterator = state.Load(IteratorSource, "=pb");
    }

    public static void Open(LuaState state)
    {
        var pb = new PbModule(state);
        state.AddModule("pb",
            ("load", pb.Load), ("clear", pb.Clear), ("encode", pb.Encode), ("decode", pb.Decode), ("option", pb.Option), ("tohex", ToHex),
            ("enum", pb.Enum), ("type", pb.Type), ("types", pb.Types), ("field", pb.Field), ("fields", pb.Fields),
            ("defaults", pb.Defaults));
    }

    int Load(LuaStack stack)
    {
        var bytes = stack.Bytes(1);
        var isLoaded = _schema.TryLoad(bytes);
        stack.Push(isLoaded);
        if (!isLoaded) return 1;
        stack.Push(bytes.Length + 1);
        return 2;
    }

    int Clear(LuaStack stack)
    {
        if (stack.TypeAt(1) <= LuaType.Nil) _schema.Clear();
        else _schema.Remove(TypeName(stack));
        return 0;
    }

    int Encode(LuaStack stack)
    {
        stack.PushBytes(_encoder.Encode(stack, _schema.Record(TypeName(stack)), 2));
        return 1;
    }

    int Decode(LuaStack stack)
    {
        const int Given = 3;
        var record = _schema.Record(TypeName(stack));
        var fills = stack.TypeAt(Given) > LuaType.Nil;
        if (fills && stack.TypeAt(Given) != LuaType.Table)
            throw new ArgumentException($"pb.decode: table expected, got {stack.KindAt(Given)}");
        // Always into a new table first, so that broken bytes leave the given one untouched.
        PbDecoder.Decode(stack, _values, record, stack.Bytes(2));
        if (!fills) return 1;
        Fill(stack, record, from: stack.Top, into: Given);
        stack.PushCopy(Given);
        return 1;
    }

    int Option(LuaStack stack)
    {
        _values.SetOption(stack.Get<string?>(1) ?? "");
        return 0;
    }

    static int ToHex(LuaStack stack)
    {
        stack.Push(BitConverter.ToString(stack.Bytes(1).ToArray()).Replace('-', ' '));
        return 1;
    }

    /// <summary>Copies the decoded table into the given one, after clearing the one-ofs that it sets. Other keys are kept.</summary>
    static void Fill(LuaStack stack, PbRecord record, int from, int into)
    {
        foreach (var field in record.Fields)
        {
            if (field.OneOf is null) continue;
            var isReplaced = stack.RawGet(from, field.OneOf.Key) != LuaType.Nil;
            stack.Pop();
            if (!isReplaced) continue;
            stack.PushNil();
            stack.RawSet(into, field.Key);
        }
        for (stack.PushNil(); stack.Next(from); stack.Pop())
        {
            stack.PushCopy(-2);
            stack.PushCopy(-2);
            stack.RawSet(into);
        }
    }

    /// <summary>The first argument as a full name. Scripts may leave out the leading dot.</summary>
    static string TypeName(LuaStack stack) =>
        "." + (stack.Get<string?>(1) ?? throw new ArgumentException("pb: the type's name is missing")).TrimStart('.');
}
