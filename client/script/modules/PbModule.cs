using System;

namespace Scripting;

/// <summary>The module "pb": Protocol Buffers records as Lua tables, after schemas that the scripts of a state have loaded.</summary>
static class PbModule
{
    /// <summary>How deep records may lie in each other. It also ends a table that holds itself.</summary>
    public const int Deepest = 100;

    public static void Open(LuaState state)
    {
        var schema = new PbSchema();
        var encoder = new PbEncoder(schema);
        state.AddModule("pb", ("load", Load), ("encode", Encode), ("decode", Decode));

        int Load(LuaStack stack)
        {
            schema.Load(stack.Bytes(1));
            return 0;
        }

        int Encode(LuaStack stack)
        {
            stack.PushBytes(encoder.Encode(stack, RecordOf(stack), 2));
            return 1;
        }

        int Decode(LuaStack stack)
        {
            PbDecoder.Decode(stack, schema, RecordOf(stack), stack.Bytes(2));
            return 1;
        }

        PbRecord RecordOf(LuaStack stack) => schema.Record("." + (stack.Get<string?>(1) ?? throw new ArgumentException("pb: the type's name is missing")).TrimStart('.'));
    }
}
