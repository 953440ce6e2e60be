/*
 * Packs Lua values into a big-endian byte string and unpacks them again, both driven by walking
 * the letters of a format string. SizeOf gives the width of each letter and rejects unknown ones,
 * and IsSigned derives the sign from its case. Pack gathers the bytes in a buffer reused between
 * calls; Unpack consumes a shrinking span through Take, which checks every length.
 */
using System;
using System.Buffers;
using System.Buffers.Binary;

namespace Scripting;

/// <summary>
/// The module "bpack", with which scripts write and read the bodies of messages, big-endian. A format has one letter per value: b, h, i,
/// l for 8, 16, 32 and 64 bits (capitals: unsigned), d for a double, ? for a bool, s for a string with a 32-bit length prefix.
/// </summary>
sealed class BPackModule
{
    readonly ArrayBufferWriter<byte> _packed = new();

    public static void Open(LuaState state) => state.AddModule("bpack", ("pack", new BPackModule().Pack), ("unpack", Unpack));

    int Pack(LuaStack stack)
    {
        _packed.ResetWrittenCount();
        var index = 1;
        foreach (var letter in stack.Bytes(1))
        {
            if (letter == ' ') continue;
            var size = SizeOf(letter);
            // Argument 1 is the format, so the first value is argument 2; spaces use up no
            // argument.
            if (++index > stack.Top) throw new ArgumentException($"bpack.pack: no value for '{(char)letter}'");
            var bits = (char)letter switch
            {
                'd' => BitConverter.DoubleToInt64Bits(stack.Get<double>(index)),
                '?' => stack.Get<bool>(index) ? 1 : 0,
                's' => stack.Bytes(index).Length,
                _ => stack.Whole(index, 8 * size, IsSigned(letter)),
            };
            // The shift moves the wanted bytes to the front of the eight written, and Advance
            // keeps just those. For 'h' and 258 the shift is 48, giving 01 02 and six zeros, of
            // which two bytes count.
            BinaryPrimitives.WriteInt64BigEndian(_packed.GetSpan(8), bits << (64 - 8 * size));
            _packed.Advance(size);
            if (letter == 's') _packed.Write(stack.Bytes(index));
        }
        stack.PushBytes(_packed.WrittenSpan);
        return 1;
    }

    /// <summary>Returns the values, then the position after them.</summary>
    static int Unpack(LuaStack stack)
    {
        var bytes = stack.Bytes(2);
        var position = stack.TypeAt(3) is LuaType.None or LuaType.Nil ? 1 : stack.Whole(3, 64, signed: true);
        // Positions start at 1. One past the end is allowed and leaves an empty rest, so the
        // position returned by an earlier call can be passed in even when all was read.
        if (position < 1 || position > bytes.Length + 1)
            throw new ArgumentException($"bpack.unpack: position {position} is outside the {bytes.Length} bytes");
        var rest = bytes[((int)position - 1)..];
        var arguments = stack.Top;
        stack.Reserve(stack.Bytes(1).Length + 1);
        foreach (var letter in stack.Bytes(1))
        {
            if (letter == ' ') continue;
            var field = Take(ref rest, SizeOf(letter));
            // Starting from -1 extends the sign: for 'b' and byte 254, -1 shifted by 8 and
            // combined with 254 gives -2. Since 's' counts as signed, a length from 2^31 on turns
            // negative and Take refuses it.
            long bits = IsSigned(letter) && field[0] >= 128 ? -1 : 0;
            foreach (var part in field) bits = bits << 8 | part;
            switch ((char)letter)
            {
                case 'd': stack.Push(BitConverter.Int64BitsToDouble(bits)); break;
                case '?': stack.Push(bits != 0); break;
                case 's': stack.PushBytes(Take(ref rest, bits)); break;
                case 'L': stack.Push((ulong)bits); break;
                default: stack.Push(bits); break;
            }
        }
        stack.Push(bytes.Length - rest.Length + 1);
        return stack.Top - arguments;
    }

    static ReadOnlySpan<byte> Take(ref ReadOnlySpan<byte> rest, long count)
    {
        if (count < 0 || count > rest.Length) throw new FormatException($"bpack.unpack: {count} bytes wanted, {rest.Length} left");
        var taken = rest[..(int)count];
        rest = rest[(int)count..];
        return taken;
    }

    static bool IsSigned(byte letter) => char.IsAsciiLetterLower((char)letter);

    static int SizeOf(byte letter) => (char)letter switch
    {
        'b' or 'B' or '?' => 1,
        'h' or 'H' => 2,
        'i' or 'I' or 's' => 4,
        'l' or 'L' or 'd' => 8,
        var other => throw new ArgumentException($"bpack: a format has no letter '{other}'"),
    };
}
