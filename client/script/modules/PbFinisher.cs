using System.Collections.Generic;

namespace Scripting;

/// <summary>
/// The second pass over a decoded record, for the options that need whole records: it adds absent ones, and calls the hooks of all values.
/// </summary>
readonly struct PbFinisher(LuaStack stack, PbState state)
{
    /// <summary>The types of the absent records that are being added, because none is added inside itself.</summary>
    readonly List<PbRecord> _added = [];

    /// <summary>Expects the record's table on top of the stack.</summary>
    public static void Finish(LuaStack stack, PbState state, PbRecord record)
    {
        if (state.Options.CallsDecodeHooks || state.Options.AddsAbsentRecords) new PbFinisher(stack, state).Finish(record);
    }

    void Finish(PbRecord record)
    {
        stack.Reserve(8);
        var table = stack.Top;
        foreach (var field in record.Fields)
        {
            if (field.TypeName == "") continue;
            var isAbsent = stack.RawGet(table, field.Key) == LuaType.Nil;
            if (isAbsent) AddAbsent(field, table);
            else if (field.IsRepeated) FinishList(field, stack.Top);
            else
            {
                FinishValue(field);
                stack.RawSet(table, field.Key);
            }
            stack.Top = table;
        }
    }

    void AddAbsent(PbField field, int table)
    {
        if (!state.Options.AddsAbsentRecords || !field.IsRecord || field.IsRepeated || field.OneOf is not null) return;
        var record = state.Schema.Record(field.TypeName);
        if (_added.Contains(record)) return;
        _added.Add(record);
        state.Values.PushEmpty(stack, record);
        FinishValue(field);
        stack.RawSet(table, field.Key);
        _added.Remove(record);
    }

    void FinishList(PbField field, int list)
    {
        if (field.IsRecord && state.Schema.Record(field.TypeName) is { IsMapEntry: true, Fields: [_, var value] })
        {
            if (value.TypeName == "") return;
            for (stack.PushNil(); stack.Next(list); stack.Pop())
            {
                FinishValue(value);
                stack.PushCopy(-2);
                stack.PushCopy(-2);
                stack.RawSet(list);
            }
            return;
        }
        var count = stack.Length(list);
        for (var i = 1; i <= count; i++)
        {
            stack.RawGet(list, i);
            FinishValue(field);
            stack.RawSet(list, i);
        }
    }

    /// <summary>Finishes the record or the enumeration's value on top of the stack.</summary>
    void FinishValue(PbField field)
    {
        if (field.IsRecord) Finish(state.Schema.Record(field.TypeName));
        if (state.Options.CallsDecodeHooks) state.DecodeHooks.Run(stack, field.TypeName, stack.Top);
    }
}
