/*
 * Carries Lua strings to and from three host types, ranked by their Fit costs so that among
 * competing overloads string (0) is preferred to byte[] (1), and that to ReadOnlyMemory<byte> (2).
 */
using System;
using System.Text;

namespace Scripting;

sealed class TextCrossing : ClassCrossing<string>
{
    public override string Expected => "string";
    protected override int FitValue(LuaStack stack, int index, LuaType type) => type == LuaType.String ? 0 : Misfit;
    /// <summary>
    /// Decoding replaces invalid UTF-8 sequences, so arbitrary binary data keeps its exact bytes
    /// only through the two crossings below.
    /// </summary>
    protected override string TakeValue(LuaStack stack, int index, LuaType type) => Encoding.UTF8.GetString(stack.Bytes(index));
    protected override void PushValue(LuaStack stack, string value) => stack.PushText(value);
}

sealed class BytesCrossing : ClassCrossing<byte[]>
{
    public override string Expected => "string";
    protected override int FitValue(LuaStack stack, int index, LuaType type) => type == LuaType.String ? 1 : Misfit;
    protected override byte[] TakeValue(LuaStack stack, int index, LuaType type) => stack.Bytes(index).ToArray();
    protected override void PushValue(LuaStack stack, byte[] value) => stack.PushBytes(value);
}

sealed class MemoryCrossing : Crossing<ReadOnlyMemory<byte>>
{
    public override string Expected => "string";
    public override int Fit(LuaStack stack, int index) => stack.TypeAt(index) == LuaType.String ? 2 : Misfit;
    /// <summary>
    /// A memory can't wrap a span, so the bytes are copied into an array that the result refers to.
    /// </summary>
    public override ReadOnlyMemory<byte> Take(LuaStack stack, int index) => stack.Bytes(index).ToArray();
    public override void Push(LuaStack stack, ReadOnlyMemory<byte> value) => stack.PushBytes(value.Span);
}
