using System;
using System.Collections.Generic;
using System.Linq;

namespace Scripting;

// The calls that tell scripts about the loaded types.
sealed partial class PbModule
{
    /// <summary>Takes a list of rows and returns an iterator that returns the values of one row at each call.</summary>
    static ReadOnlySpan<byte> IteratorSource => """
        local rows, done = ..., 0
        return function()
          done = done + 1
          local row = rows[done]
          if row then return unpack(row, 1, row.count) end
        end
        """u8;

    const int DescriptorTypes = 18;

    /// <summary>
    /// The letters and wire types that typefmt returns. First the types of a descriptor, in the order of their numbers there, from 1.
    /// </summary>
    static readonly (string Type, string Letter, int Wire)[] s_formats =
    [
        ("double", "F", 1), ("float", "f", 5), ("int64", "I", 0), ("uint64", "U", 0), ("int32", "i", 0), ("fixed64", "X", 1),
        ("fixed32", "x", 5), ("bool", "b", 0), ("string", "t", 2), ("group", "g", 6), ("message", "S", 2), ("bytes", "s", 2),
        ("uint32", "u", 0), ("enum", "v", 0), ("sfixed32", "y", 5), ("sfixed64", "Y", 1), ("sint32", "j", 0), ("sint64", "J", 0),
        ("varint", "v", 0), ("64bit", "q", 1), ("32bit", "d", 5),
    ];

    readonly LuaFunction _makeIterator;

    int Enum(LuaStack stack)
    {
        var type = _state.Schema.Find(TypeName(stack)) as PbEnum;
        if (stack.TypeAt(2) == LuaType.Number) stack.Push(NumberAt(stack, 2) is { } number ? type?.Names.GetValueOrDefault(number) : null);
        else if (type is not null && type.Numbers.TryGetValue(stack.Get<string?>(2) ?? "", out var found)) stack.Push(found);
        else stack.PushNil();
        return 1;
    }

    int Type(LuaStack stack) => PushType(stack, TypeName(stack));

    int Types(LuaStack stack) => PushIterator(stack, _state.Schema.Names, PushType);

    int Field(LuaStack stack)
    {
        if (_state.Schema.Find(TypeName(stack)) is not PbRecord record) return 0;
        var number = NumberAt(stack, 2);
        var name = stack.TypeAt(2) == LuaType.Number ? null : stack.Get<string?>(2);
        return Array.Find(record.Fields, field => field.Number == number || field.Name == name) is { } found ? PushField(stack, found) : 0;
    }

    int Fields(LuaStack stack)
    {
        var name = TypeName(stack);
        if (_state.Schema.Find(name) is PbEnum type) return PushIterator(stack, type.Numbers.OrderBy(value => value.Value), PushValue);
        return PushIterator(stack, (_state.Schema.Find(name) as PbRecord)?.Fields ?? [], PushField);

        int PushValue(LuaStack stack, KeyValuePair<string, int> value)
        {
            stack.Push(value.Key);
            stack.Push(value.Value);
            stack.Push(name);
            stack.PushNil();
            stack.Push("optional");
            return 5;
        }
    }

    /// <summary>
    /// Returns the letter and the wire type of a type's name, and for such a letter the type's name and its number in a descriptor.
    /// </summary>
    int TypeFormat(LuaStack stack)
    {
        var asked = stack.Get<string?>(1);
        var byName = Array.Find(s_formats, format => format.Type == asked);
        var byLetter = Array.FindIndex(s_formats, 0, DescriptorTypes, format => format.Letter == asked);
        var (answer, number) = ("!", 0);
        if (byName.Letter is not null) (answer, number) = (byName.Letter, byName.Wire);
        else if (byLetter >= 0) (answer, number) = (s_formats[byLetter].Type, byLetter + 1);
        else if (_state.Schema.Find(TypeName(stack)) is not null) (answer, number) = ("message", 2);
        stack.Push(answer);
        stack.Push(number);
        return 2;
    }

    int PushType(LuaStack stack, string fullName)
    {
        if (_state.Schema.Find(fullName) is not { } type) return 0;
        stack.Push(fullName);
        stack.Push(fullName[(fullName.LastIndexOf('.') + 1)..]);
        stack.Push(type switch { PbEnum => "enum", PbRecord { IsMapEntry: true } => "map", _ => "message" });
        return 3;
    }

    int PushField(LuaStack stack, PbField field)
    {
        stack.Push(field.Name);
        stack.Push(field.Number);
        stack.Push(field.TypeName != "" ? field.TypeName : $"{field.Type}"["Type".Length..].ToLowerInvariant());
        if (!_state.Values.TryPushDeclared(stack, field)) stack.PushNil();
        stack.Push(field.IsPacked ? "packed" : field.IsRepeated ? "repeated" : "optional");
        if (field.OneOf is null) return 5;
        stack.PushBytes(field.OneOf.Key);
        stack.Push(field.OneOf.Index);
        return 7;
    }

    /// <summary>All rows are built up front, so the script's loop may load and clear types.</summary>
    int PushIterator<T>(LuaStack stack, IEnumerable<T> items, Func<LuaStack, T, int> pushRow)
    {
        stack.Reserve(16);
        stack.Push(_makeIterator);
        stack.NewTable();
        var rows = stack.Top;
        foreach (var item in items)
        {
            stack.NewTable();
            var row = stack.Top;
            var count = pushRow(stack, item);
            for (var place = count; place > 0; place--) stack.RawSet(row, place);
            stack.Push(count);
            stack.RawSet(row, "count"u8);
            stack.RawSet(rows, stack.Length(rows) + 1);
        }
        stack.Call(1, 1);
        return 1;
    }

    /// <summary>The argument as a field's or an enumeration value's number; null unless it is a 32-bit integer.</summary>
    static int? NumberAt(LuaStack stack, int index)
    {
        if (stack.TypeAt(index) != LuaType.Number) return null;
        var number = stack.Get<double>(index);
        return (int)number == number ? (int)number : null;
    }
}
