using System;
using System.Collections.Generic;

namespace Scripting;

/// <summary>The module "pb": Protocol Buffers records as Lua tables, according to the schemas that a state's scripts have loaded.</summary>
sealed partial class PbModule
{
    /// <summary>The limit for the nesting of records. It also stops the encoding of a table that contains itself.</summary>
    public const int Deepest = 100;

    readonly Func<string, byte[]?> _readFile;
    readonly List<byte> _buffer = [];
    PbState _state = new();

    PbModule(LuaState state, Func<string, byte[]?> readFile)
    {
        _readFile = readFile;
        _makeIterator = state.Load(IteratorSource, "=pb");
    }

    /// <param name="readFile">Returns the bytes of a schema file, or null when there is none of that name.</param>
    public static void Open(LuaState state, Func<string, byte[]?> readFile)
    {
        var pb = new PbModule(state, readFile);
        state.AddModule("pb",
            ("load", pb.Load), ("loadfile", pb.LoadFile), ("clear", pb.Clear), ("option", pb.Option), ("state", pb.State),
            ("encode", pb.Encode), ("decode", pb.Decode), ("pack", pb.Pack), ("unpack", pb.Unpack), ("defaults", pb.Defaults),
            ("hook", pb.DecodeHook), ("encode_hook", pb.EncodeHook), ("tohex", ToHex), ("fromhex", FromHex), ("typefmt", pb.TypeFormat),
            ("enum", pb.Enum), ("type", pb.Type), ("types", pb.Types), ("field", pb.Field), ("fields", pb.Fields));
    }

    int Load(LuaStack stack) => Load(stack, stack.Bytes(1).ToArray());

    int LoadFile(LuaStack stack)
    {
        var path = stack.Get<string?>(1) ?? throw new ArgumentException("pb.loadfile: the path is missing");
        if (_readFile(path) is { } bytes) return Load(stack, bytes);
        const int noSuchFile = 2;
        stack.PushNil();
        stack.Push($"{path}: No such file or directory");
        stack.Push(noSuchFile);
        return 3;
    }

    int Load(LuaStack stack, byte[] descriptorSet)
    {
        stack.Push(_state.Schema.TryLoad(descriptorSet, out var read));
        stack.Push(read + 1);
        _state.Values.ForgetMetatables();
        return 2;
    }

    int Clear(LuaStack stack)
    {
        if (stack.TypeAt(1) <= LuaType.Nil) _state.Schema.Clear();
        else _state.Schema.Remove(TypeName(stack));
        _state.Values.ForgetMetatables();
        return 0;
    }

    int Option(LuaStack stack)
    {
        _state.Options.Set(stack.Get<string?>(1) ?? "");
        _state.Values.ForgetMetatables();
        return 0;
    }

    /// <summary>Returns the current state. An argument replaces it: another state, or nil for a new one.</summary>
    int State(LuaStack stack)
    {
        var current = _state;
        if (stack.TypeAt(1) == LuaType.Nil) _state = new();
        else if (stack.State.Objects.At(stack, 1) is PbState given) _state = given;
        else if (stack.Top > 0) throw new ArgumentException($"pb.state: state expected, got {stack.KindAt(1)}");
        stack.State.Objects.Push(stack, current);
        return 1;
    }

    int DecodeHook(LuaStack stack) => Hook(stack, _state.DecodeHooks);

    int EncodeHook(LuaStack stack) => Hook(stack, _state.EncodeHooks);

    /// <summary>Returns the type's function. A second argument replaces it: another function, or nil for none.</summary>
    int Hook(LuaStack stack, PbHooks hooks)
    {
        var type = TypeName(stack);
        if (_state.Schema.Find(type) is null) throw PbSchema.Unknown(type);
        var isGiven = stack.Top > 1;
        hooks.Push(stack, type);
        if (isGiven) hooks.Set(stack, type, 2);
        _state.Values.ForgetMetatables();
        return 1;
    }

    static int ToHex(LuaStack stack)
    {
        stack.Push(BitConverter.ToString(stack.Bytes(1).ToArray()).Replace('-', ' '));
        return 1;
    }

    /// <summary>Ignores everything but hexadecimal digits. The other two arguments choose a part of the text, as in string.sub.</summary>
    static int FromHex(LuaStack stack)
    {
        var text = stack.Bytes(1);
        var first = Math.Max(Position(stack, 2, 1, text.Length), 1);
        var last = Math.Min(Position(stack, 3, -1, text.Length), text.Length);
        byte[] digits = first > last ? [] : Array.FindAll(text[(first - 1)..last].ToArray(), digit => char.IsAsciiHexDigit((char)digit));
        stack.PushBytes(Convert.FromHexString(digits.AsSpan(0, digits.Length / 2 * 2)));
        return 1;
    }

    static int Position(LuaStack stack, int index, int byDefault, int length)
    {
        var position = stack.Get<int?>(index) ?? byDefault;
        return position < 0 ? length + 1 + position : position;
    }

    /// <summary>The first argument as a full name. Scripts may leave out the leading dot.</summary>
    static string TypeName(LuaStack stack) =>
        "." + (stack.Get<string?>(1) ?? throw new ArgumentException("pb: the type's name is missing")).TrimStart('.');
}
