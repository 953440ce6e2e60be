using System;
using System.Collections.Generic;
using System.Text;
using static Google.Protobuf.Reflection.FieldDescriptorProto.Type;
using static Scripting.LuaApi;
using static Scripting.PbOptions;

namespace Scripting;

/// <summary>Turns wire values and defaults into Lua values, as the options specify.</summary>
sealed class PbValues(PbState state)
{
    /// <summary>Those with the defaults of each record, for "use_default_metatable".</summary>
    readonly Dictionary<PbRecord, LuaTable> _metatables = [];

    public PbSchema Schema => state.Schema;

    /// <summary>Pushes the table that a record without any field decodes to.</summary>
    public void PushEmpty(LuaStack stack, PbRecord record) =>
        PushTable(stack, record, record.IsMapEntry ? Defaults.All : state.Options.Absent);

    /// <summary>Pushes the same table as the option "use_default_values" would give it.</summary>
    public void PushDefaults(LuaStack stack, PbRecord record) => PushTable(stack, record, Defaults.All);

    /// <summary>Pushes the declared default of a field that isn't a record, or else the zero of its type.</summary>
    public void PushDefault(LuaStack stack, PbField field)
    {
        if (TryPushDeclared(stack, field)) return;
        Push(stack, field, field.Type == TypeEnum ? (ulong)Schema.Enum(field.TypeName).FirstNumber : 0, []);
    }

    /// <summary>Pushes the default that the field declares; false without one, or when it names no value of the enumeration.</summary>
    public bool TryPushDeclared(LuaStack stack, PbField field)
    {
        if (field.Declared is not { } declared) return false;
        var bits = declared.Bits;
        if (field.Type == TypeEnum)
        {
            if (!Schema.Enum(field.TypeName).Numbers.TryGetValue(Encoding.UTF8.GetString(declared.Text), out var number)) return false;
            bits = (ulong)number;
        }
        Push(stack, field, bits, declared.Text);
        return true;
    }

    /// <summary>Pushes the value of a field that isn't a record: <paramref name="text"/> for strings and bytes, else the bits.</summary>
    public void Push(LuaStack stack, PbField field, ulong bits, ReadOnlySpan<byte> text)
    {
        switch (field.Type)
        {
            case TypeString or TypeBytes: stack.PushBytes(text); break;
            case TypeBool: stack.Push(bits != 0); break;
            case TypeDouble: stack.Push(BitConverter.UInt64BitsToDouble(bits)); break;
            case TypeFloat: stack.Push((double)BitConverter.UInt32BitsToSingle((uint)bits)); break;
            case TypeEnum when !state.Options.EnumsAreNumbers && Schema.Enum(field.TypeName).Names.TryGetValue((int)bits, out var name):
                stack.Push(name);
                break;
            case TypeEnum or TypeInt32 or TypeSfixed32: stack.Push((int)bits); break;
            case TypeUint32 or TypeFixed32: stack.Push((uint)bits); break;
            case TypeUint64 or TypeFixed64: PushUnsigned(stack, bits); break;
            case TypeSint32: stack.Push(Unfolded((uint)bits)); break;
            case TypeSint64: PushSigned(stack, Unfolded(bits)); break;
            default: PushSigned(stack, (long)bits); break;
        }
    }

    /// <summary>Call after any change of the types, the options or the hooks.</summary>
    public void ForgetMetatables() => _metatables.Clear();

    void PushTable(LuaStack stack, PbRecord record, Defaults defaults)
    {
        stack.NewTable(0, record.Fields.Length);
        if (defaults == Defaults.None && state.Options.AbsentLists != EmptyLists.All) return;
        var table = stack.Top;
        foreach (var field in record.Fields)
        {
            if (!IsSet(field, defaults)) continue;
            if (field.IsRepeated) stack.NewTable();
            else PushDefault(stack, field);
            stack.RawSet(table, field.Key);
        }
        if (defaults == Defaults.Metatable) SetMetatable(stack, record, table);
    }

    /// <summary>True when an absent field gets a value in the table.</summary>
    bool IsSet(PbField field, Defaults defaults)
    {
        if (!field.IsRepeated) return defaults == Defaults.All ? field.MayHaveDefault : defaults == Defaults.Auto && field.HasDefault;
        return state.Options.AbsentLists switch
        {
            EmptyLists.All => true,
            EmptyLists.Version3 => field.HasDefault && defaults != Defaults.None,
            _ => defaults != Defaults.None,
        };
    }

    void SetMetatable(LuaStack stack, PbRecord record, int table)
    {
        if (!_metatables.TryGetValue(record, out var metatable))
        {
            stack.NewTable();
            PushPlainDefaults(stack, record);
            stack.RawSet(-2, "__index"u8);
            _metatables[record] = metatable = new(stack, -1);
            stack.Pop();
        }
        metatable.Push(stack);
        lua_setmetatable(stack.L, table);
    }

    void PushPlainDefaults(LuaStack stack, PbRecord record)
    {
        stack.NewTable(0, record.Fields.Length);
        var table = stack.Top;
        foreach (var field in record.Fields)
        {
            if (!field.MayHaveDefault) continue;
            PushDefault(stack, field);
            if (state.Options.CallsDecodeHooks) state.DecodeHooks.Run(stack, field.TypeName, stack.Top);
            stack.RawSet(table, field.Key);
        }
    }

    void PushSigned(LuaStack stack, long value)
    {
        if (state.Options.Longs == LongForm.Number || value is >= int.MinValue and <= uint.MaxValue) stack.Push(value);
        else stack.Push(TextOf(value));
    }

    void PushUnsigned(LuaStack stack, ulong value)
    {
        if (state.Options.Longs == LongForm.Number || value <= uint.MaxValue) stack.Push(value);
        else stack.Push(TextOf(value));
    }

    string TextOf(Int128 value)
    {
        if (state.Options.Longs == LongForm.Text) return $"#{value}";
        return value < 0 ? $"#-0x{-value:X}" : $"#0x{value:X}";
    }

    /// <summary>Undoes the zigzag encoding.</summary>
    static long Unfolded(ulong bits) => (long)(bits >> 1) ^ -(long)(bits & 1);
}
