using System;
using static Scripting.LuaApi;

namespace Scripting;

// The calls that turn records into bytes, and back.
sealed partial class PbModule
{
    int Encode(LuaStack stack)
    {
        const int Table = 2;
        var type = TypeName(stack);
        var state = _state;
        var record = state.Schema.Record(type);
        stack.Top = Table;
        if (state.Options.CallsEncodeHooks) state.EncodeHooks.Run(stack, type, Table);
        PbEncoder.Encode(stack, state, _buffer, record, Table);
        return 1;
    }

    int Decode(LuaStack stack)
    {
        const int Given = 3;
        var type = TypeName(stack);
        var state = _state;
        var fills = stack.TypeAt(Given) > LuaType.Nil;
        if (fills && stack.TypeAt(Given) != LuaType.Table)
            throw new ArgumentException($"pb.decode: table expected, got {stack.KindAt(Given)}");
        var record = state.Schema.Record(type);
        // Always into a new table first, so that broken bytes leave the given one untouched.
        PushDecoded(stack, state, record);
        if (fills)
        {
            Fill(stack, record, from: stack.Top, into: Given);
            stack.PushCopy(Given);
        }
        if (state.Options.CallsDecodeHooks) state.DecodeHooks.Run(stack, type, stack.Top);
        return 1;
    }

    /// <summary>Takes the values of the fields, in the order of their numbers, in place of a table.</summary>
    int Pack(LuaStack stack)
    {
        var record = _state.Schema.Record(TypeName(stack));
        var fields = record.Fields;
        stack.Reserve(fields.Length + 8);
        stack.Top = fields.Length + 1;
        stack.NewTable(0, fields.Length);
        var table = stack.Top;
        for (var i = 0; i < fields.Length; i++)
        {
            stack.PushCopy(i + 2);
            stack.RawSet(table, fields[i].Key);
        }
        PbEncoder.Encode(stack, _state, _buffer, record, table);
        return 1;
    }

    /// <summary>Returns the values of the fields, in the order of their numbers, in place of a table.</summary>
    int Unpack(LuaStack stack)
    {
        var record = _state.Schema.Record(TypeName(stack));
        PushDecoded(stack, _state, record);
        var table = stack.Top;
        stack.Reserve(record.Fields.Length + 8);
        foreach (var field in record.Fields)
        {
            // Not a raw access, because the defaults may be in a metatable.
            stack.PushKept(stack.State.Border.Read);
            stack.PushCopy(table);
            stack.PushBytes(field.Key);
            stack.Call(2, 1);
        }
        return stack.Top - table;
    }

    int Defaults(LuaStack stack)
    {
        var record = _state.Schema.Record(TypeName(stack));
        _state.Values.PushDefaults(stack, record);
        PbFinisher.Finish(stack, _state, record);
        return 1;
    }

    /// <summary>Decodes the second argument, in which nil stands for no bytes. The hook of the record itself isn't called yet.</summary>
    static void PushDecoded(LuaStack stack, PbState state, PbRecord record)
    {
        PbDecoder.Decode(stack, state.Values, record, stack.TypeAt(2) <= LuaType.Nil ? default : stack.Bytes(2));
        PbFinisher.Finish(stack, state, record);
    }

    /// <summary>
    /// Copies the decoded table into the given one, after clearing the one-ofs that it sets. Other keys are kept, unless defaults in a
    /// metatable must show in their place.
    /// </summary>
    static void Fill(LuaStack stack, PbRecord record, int from, int into)
    {
        var hasMetatable = lua_getmetatable(stack.L, from) != 0;
        if (hasMetatable && lua_getmetatable(stack.L, into) == 0) lua_setmetatable(stack.L, into);
        stack.Top = from;
        foreach (var field in record.Fields)
        {
            var isReplaced = hasMetatable && field.MayHaveDefault;
            if (field.OneOf is not null)
            {
                isReplaced = stack.RawGet(from, field.OneOf.Key) != LuaType.Nil;
                stack.Pop();
            }
            if (!isReplaced) continue;
            stack.PushNil();
            stack.RawSet(into, field.Key);
        }
        stack.CopyPairs(from, into);
    }
}
