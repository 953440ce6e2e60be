using System;

namespace Scripting;

/// <summary>What <c>pb.option</c> has chosen.</summary>
sealed class PbOptions
{
    /// <summary>How 64-bit integers are decoded that don't fit 32 bits.</summary>
    public enum LongForm { Number, Text, HexText }

    /// <summary>What absent plain fields decode to. Auto: the zeros of version 3.</summary>
    public enum Defaults { None, Auto, All, Metatable }

    /// <summary>Which absent lists and maps decode to empty tables. Usual: all, unless <see cref="Defaults.None"/> is chosen.</summary>
    public enum EmptyLists { Usual, Version3, All }

    public LongForm Longs { get; private set; }
    public bool EnumsAreNumbers { get; private set; }
    public Defaults Absent { get; private set; } = Defaults.Auto;
    public EmptyLists AbsentLists { get; private set; }
    public bool AddsAbsentRecords { get; private set; }
    public bool WritesZeros { get; private set; }
    public bool CallsDecodeHooks { get; private set; }
    public bool CallsEncodeHooks { get; private set; }

    public void Set(string name)
    {
        switch (name)
        {
            case "enum_as_name": EnumsAreNumbers = false; break;
            case "enum_as_value": EnumsAreNumbers = true; break;
            case "int64_as_number": Longs = LongForm.Number; break;
            case "int64_as_string": Longs = LongForm.Text; break;
            case "int64_as_hexstring": Longs = LongForm.HexText; break;
            case "auto_default_values": Absent = Defaults.Auto; break;
            case "no_default_values": Absent = Defaults.None; break;
            case "use_default_values": Absent = Defaults.All; break;
            case "use_default_metatable": Absent = Defaults.Metatable; break;
            case "decode_default_array": AbsentLists = EmptyLists.All; break;
            case "no_decode_default_array": AbsentLists = EmptyLists.Version3; break;
            case "decode_default_message": AddsAbsentRecords = true; break;
            case "no_decode_default_message": AddsAbsentRecords = false; break;
            case "encode_default_values": WritesZeros = true; break;
            case "no_encode_default_values": WritesZeros = false; break;
            case "enable_hooks": CallsDecodeHooks = true; break;
            case "disable_hooks": CallsDecodeHooks = false; break;
            case "enable_enchooks": CallsEncodeHooks = true; break;
            case "disable_enchooks": CallsEncodeHooks = false; break;
            // Fields are always written in the order of their numbers.
            case "encode_order" or "no_encode_order": break;
            default: throw new ArgumentException($"pb.option: there is no option '{name}'");
        }
    }
}
