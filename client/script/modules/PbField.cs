using System.Text;
using Google.Protobuf.Reflection;
using ProtoBuf;
using static Google.Protobuf.Reflection.FieldDescriptorProto;
using static Google.Protobuf.Reflection.FieldDescriptorProto.Type;

namespace Scripting;

/// <summary>A field of a record, with the properties that depend on its schema's syntax version resolved.</summary>
sealed class PbField
{
    public PbField(FieldDescriptorProto field, PbOneOf[] oneOfs, bool version3)
    {
        Name = field.Name;
        Key = Encoding.UTF8.GetBytes(field.Name);
        Number = field.Number;
        Type = field.type;
        TypeName = field.TypeName;
        Wire = Type switch
        {
            TypeDouble or TypeFixed64 or TypeSfixed64 => WireType.Fixed64,
            TypeFloat or TypeFixed32 or TypeSfixed32 => WireType.Fixed32,
            TypeString or TypeBytes or TypeMessage => WireType.String,
            TypeGroup => WireType.StartGroup,
            _ => WireType.Varint,
        };
        IsRepeated = field.label == Label.LabelRepeated;
        // The descriptor puts each "optional" field of version 3 into its own one-of, which the schema's author never sees.
        OneOf = field.ShouldSerializeOneofIndex() && !field.Proto3Optional ? oneOfs[field.OneofIndex] : null;
        IsPacked = MayBePacked && (field.Options is { } options && options.ShouldSerializePacked() ? options.Packed : version3);
        HasDefault = version3 && (IsRepeated || (!IsRecord && !field.ShouldSerializeOneofIndex()));
        Declared = !version3 && field.ShouldSerializeDefaultValue() ? PbDefault.Parse(Type, field.DefaultValue) : null;
    }

    public string Name { get; }

    /// <summary>The name as the key of a Lua table.</summary>
    public byte[] Key { get; }

    public int Number { get; }
    public Type Type { get; }
    public string TypeName { get; }
    public WireType Wire { get; }
    public bool IsRepeated { get; }
    public bool IsPacked { get; }

    public PbOneOf? OneOf { get; }

    /// <summary>Null unless the field declares a default, which only version 2 allows.</summary>
    public PbDefault? Declared { get; }

    /// <summary>True for what version 3 needn't write when it is zero or empty, and reads so when it is absent.</summary>
    public bool HasDefault { get; }

    /// <summary>True for a single value that isn't a record or in a one-of: the options can give it a default when it is absent.</summary>
    public bool MayHaveDefault => !IsRepeated && !IsRecord && OneOf is null;

    public bool IsRecord => Type is TypeMessage or TypeGroup;
    public bool MayBePacked => IsRepeated && Wire is not (WireType.String or WireType.StartGroup);
}
