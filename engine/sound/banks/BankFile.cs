/*
 * Turns the JSON bytes of a bank into buses, sounds and events, and finds mistakes that
 * deserialization lets through. Read scans the raw tokens with CheckValues, deserializes, then
 * hands what Faults finds to the caller's report. Each name read from the text carries its byte
 * offset, which LineOf turns into a line by counting newlines in the kept text. Unparsable JSON or
 * a refused value gives null, while a fault is only reported and the bank is still returned.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using System.Text;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Engine;

/// <summary>The parsed JSON of a bank.</summary>
public sealed partial class BankFile
{
    public const string Ending = ".bank";

    /// <summary>
    /// The bytes that BankName.At counts from, without a byte order mark. They lie in the caller's
    /// array, so LineOf is right only while that stays unchanged.
    /// </summary>
    ReadOnlyMemory<byte> _text;

    /// <summary>The parameters, with their default values.</summary>
    public Dictionary<BankName, float> Parameters { get; set; } = [];

    /// <summary>The states of each group. The first is the default.</summary>
    public Dictionary<BankName, BankName[]> States { get; set; } = [];
    public Dictionary<BankName, BankBus> Buses { get; set; } = [];
    public Dictionary<BankName, BankSound> Sounds { get; set; } = [];
    public Dictionary<BankName, BankAction[]> Events { get; set; } = [];

    /// <summary>Parses a bank and reports each fault with its line. Null when the JSON can't be parsed at all.</summary>
    public static BankFile? Read(byte[] text, Action<int, string> report)
    {
        try
        {
            var json = text.AsMemory(text.AsSpan().StartsWith(Encoding.UTF8.Preamble) ? Encoding.UTF8.Preamble.Length : 0);
            CheckValues(json.Span);
            // CheckValues has already refused null, so the result can't be null here.
            var bank = JsonSerializer.Deserialize(json.Span, Format.Default.BankFile)!;
            bank._text = json;
            foreach (var (name, reason) in bank.Faults()) report(bank.LineOf(name), reason);
            return bank;
        }
        catch (JsonException e)
        {
            // LineNumber counts from 0: a null on the third line has two newlines before it, so 2
            // is reported as 3.
            report((int)(e.LineNumber ?? 0) + 1, e.Message);
            return null;
        }
    }

    public int LineOf(BankName name) => 1 + _text.Span[..(int)name.At].Count((byte)'\n');

    /// <summary>Refuses nulls, and numbers too large for a float.</summary>
    static void CheckValues(ReadOnlySpan<byte> json)
    {
        // These options must agree with those of Format, or this scan would refuse text that the
        // deserializer accepts.
        var reader = new Utf8JsonReader(json, new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true });
        while (reader.Read())
        {
            // GetSingle returns infinity for a number such as 1e39 instead of throwing.
            var isTooLarge = reader.TokenType is JsonTokenType.Number && !float.IsFinite(reader.GetSingle());
            if (reader.TokenType is JsonTokenType.Null || isTooLarge)
                throw new JsonException("a value is null or too large", null, json[..(int)reader.TokenStartIndex].Count((byte)'\n'), null);
        }
    }

    IEnumerable<(BankName At, string Reason)> Faults()
    {
        foreach (var (name, states) in States)
            if (states.Length == 0) yield return (name, $"\"{name}\" has no states");
        foreach (var (parameter, points) in Buses.Values.SelectMany(static bus => bus.By))
            if (!IsLine(points)) yield return (parameter, $"\"{parameter}\" needs points [value, volume] in the order of their values");
        // A sound without a file entry keeps the default BankName, whose Text is null, not empty.
        foreach (var (name, sound) in Sounds)
            if (string.IsNullOrEmpty(sound.File.Text)) yield return (name, $"\"{name}\" has no file");
        foreach (var (name, actions) in Events)
        {
            if (actions.Length == 0) yield return (name, $"\"{name}\" has no actions");
            foreach (var action in actions)
            {
                if (action.Sound is not { } sound) yield return (name, $"an action of \"{name}\" names no sound");
                else if (!Sounds.ContainsKey(sound)) yield return (sound, $"there is no sound \"{sound}\" in this bank");
            }
        }
    }

    /// <summary>
    /// BankBus.Volume relies on this: it reads points[0] and searches in ascending order. [[0, 1],
    /// [10, 0]] passes and gives 0.5 at 5; a single point passes as a constant volume.
    /// </summary>
    static bool IsLine(float[][] points) =>
        points.Length > 0
        && points.All(static point => point is { Length: 2 })
        && points.Zip(points.Skip(1)).All(static pair => pair.First[0] < pair.Second[0]);

    [JsonSourceGenerationOptions(
        PropertyNamingPolicy = JsonKnownNamingPolicy.CamelCase,
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
        ReadCommentHandling = JsonCommentHandling.Skip,
        AllowTrailingCommas = true,
        AllowDuplicateProperties = false)]
    [JsonSerializable(typeof(BankFile))]
    sealed partial class Format : JsonSerializerContext;
}
