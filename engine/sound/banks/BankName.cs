using System;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Engine;

/// <summary>A name in a bank, with its byte offset in the text for error messages. Names match without regard to case.</summary>
[JsonConverter(typeof(Converter))]
public readonly record struct BankName(string Text, long At = 0)
{
    /// <summary>Scripts may pass null. It becomes the empty name, which matches nothing.</summary>
    public static implicit operator BankName(string? text) => new(text ?? "");

    public bool Equals(BankName other) => Text.Equals(other.Text, StringComparison.OrdinalIgnoreCase);

    public override int GetHashCode() => Text.GetHashCode(StringComparison.OrdinalIgnoreCase);

    public override string ToString() => Text;

    internal sealed class Converter : JsonConverter<BankName>
    {
        public override BankName Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            new(reader.GetString() ?? "", reader.TokenStartIndex);

        public override BankName ReadAsPropertyName(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            Read(ref reader, type, options);

        public override void Write(Utf8JsonWriter writer, BankName name, JsonSerializerOptions options) =>
            writer.WriteStringValue(name.Text);
    }
}
