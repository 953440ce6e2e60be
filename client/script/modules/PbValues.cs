using System;
using System.Text;
using static Google.Protobuf.Reflection.FieldDescriptorProto.Type;

namespace Scripting;

/// <summary>Turns wire values and defaults into Lua values, as the options of one state ask for.</summary>
sealed class PbValues(PbSchema schema)
{
    /// <summary>Which absent fields get a value. Auto: lists, maps and the plain fields of version 3. All: optional ones too.</summary>
    enum Defaults { None, Auto, All }

    bool _enumAsValue, _int64AsString;
    Defaults _defaults = Defaults.Auto;

    public PbSchema Schema { get; } = schema;

    public void SetOption(string name)
    {
        switch (name)
        {
            case "enum_as_name": _enumAsValue = false; break;
            case "enum_as_value": _enumAsValue = true; break;
            case "int64_as_number": _int64AsString = false; break;
            case "int64_as_string": _int64AsString = true; break;
            case "auto_default_values": _defaults = Defaults.Auto; break;
            case "no_default_values": _defaults = Defaults.None; break;
            case "use_default_values": _defaults = Defaults.All; break;
            default: throw new ArgumentException($"pb.option: there is no option '{name}'");
        }
    }

    /// <summary>Pushes the table that a record without any field decodes to.</summary>
    public void PushEmpty(LuaStack stack, PbRecord record) => PushTable(stack, record, record.IsMapEntry ? Defaults.All : _defaults);

    /// <summary>Pushes a table with all defaults, whatever the option says.</summary>
    public void PushDefaults(LuaStack stack, PbRecord record) => PushTable(stack, record, Defaults.All);

    /// <summary>Pushes the declared default of a field that is no record, or else the zero of its type.</summary>
    public void PushDefault(LuaStack stack, PbField field)
    {
        if (field.Type != TypeEnum)
        {
            Push(stack, field, field.Declared?.Bits ?? 0, field.Declared?.Text);
            return;
        }
        var type = Schema.Enum(field.TypeName);
        var number = field.Declared is { } declared ? type.Numbers[Encoding.UTF8.GetString(declared.Text)] : type.FirstNumber;
        Push(stack, field, (ulong)number, []);
    }

    /// <summary>Pushes the value of a field that is no record: <paramref name="text"/> for strings and bytes, else the bits.</summary>
    public void Push(LuaStack stack, PbField field, ulong bits, ReadOnlySpan<byte> text)
    {
        switch (field.Type)
        {
            case TypeString or TypeBytes: stack.PushBytes(text); break;
            case TypeBool: stack.Push(bits != 0); break;
            case TypeDouble: stack.Push(BitConverter.UInt64BitsToDouble(bits)); break;
            case TypeFloat: stack.Push((double)BitConverter.UInt32BitsToSingle((uint)bits)); break;
            case TypeEnum when !_enumAsValue && Schema.Enum(field.TypeName).Names.TryGetValue((int)bits, out var name):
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

    void PushTable(LuaStack stack, PbRecord record, Defaults defaults)
    {
        stack.NewTable(0, record.Fields.Length);
        if (defaults == Defaults.None) return;
        var table = stack.Top;
        foreach (var field in record.Fields)
        {
            if (field.IsRepeated) stack.NewTable();
            else if (field.HasDefault || (defaults == Defaults.All && !field.IsRecord && field.OneOf is null)) PushDefault(stack, field);
            else continue;
            stack.RawSet(table, field.Key);
        }
    }

    void PushSigned(LuaStack stack, long value)
    {
        if (_int64AsString && value is < int.MinValue or > uint.MaxValue) stack.Push($"#{value}");
        else stack.Push(value);
    }

    void PushUnsigned(LuaStack stack, ulong value)
    {
        if (_int64AsString && value > uint.MaxValue) stack.Push($"#{value}");
        else stack.Push(value);
    }

    /// <summary>Undoes the zigzag encoding.</summary>
    static long Unfolded(ulong bits) => (long)(bits >> 1) ^ -(long)(bits & 1);
}
