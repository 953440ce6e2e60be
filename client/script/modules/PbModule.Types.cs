using System;
using System.Collections.Generic;

namespace Scripting;

// The calls that tell scripts about the loaded types.
sealed partial class PbModule
{
    /// <summary>Takes a list of rows and returns an iterator that gives the values of one row at each call.</summary>
    static ReadOnlySpan<byte> IteratorSource => """
        local rows, done = ..., 0
        return function()
          done = done + 1
          local row = rows[done]
          if row then return unpack(row, 1, row.count) end
        end
        """u8;

    readonly LuaFunction _makeIterator;

    int Enum(LuaStack stack)
    {
        var type = _schema.Find(TypeName(stack)) as PbEnum;
        if (stack.TypeAt(2) == LuaType.Number) stack.Push(NumberAt(stack, 2) is { } number ? type?.Names.GetValueOrDefault(number) : null);
        else if (type is not null && type.Numbers.TryGetValue(stack.Get<string?>(2) ?? "", out var found)) stack.Push(found);
        else stack.PushNil();
        return 1;
    }

    int Type(LuaStack stack) => PushType(stack, TypeName(stack));

    int Types(LuaStack stack) => PushIterator(stack, _schema.Names, PushType);

    int Field(LuaStack stack)
    {
        if (_schema.Find(TypeName(stack)) is not PbRecord record) return 0;
        var number = NumberAt(stack, 2);
        var name = stack.TypeAt(2) == LuaType.Number ? null : stack.Get<string?>(2);
        return Array.Find(record.Fields, field => field.Number == number || field.Name == name) is { } found ? PushField(stack, found) : 0;
    }

    int Fields(LuaStack stack) => PushIterator(stack, (_schema.Find(TypeName(stack)) as PbRecord)?.Fields ?? [], PushField);

    int Defaults(LuaStack stack)
    {
        _values.PushDefaults(stack, _schema.Record(TypeName(stack)));
        return 1;
    }

    int PushType(LuaStack stack, string fullName)
    {
        if (_schema.Find(fullName) is not { } type) return 0;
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
        if (field.Declared is null) stack.PushNil();
        else _values.PushDefault(stack, field);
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
