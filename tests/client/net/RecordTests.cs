/*
 * Checks how the Message records turn into Thrift binary bytes and back, and how they print
 * themselves. Two helpers carry the work: Written runs a record through a new ThriftProtocol and
 * gives lower-case hex, and Read feeds hex into a record the caller has made. The expected bytes
 * come from Vectors.All or stand as hex in the test data, where spaces merely part the pieces of a
 * field. Failures reach the tests as ThriftException, whose kind or message is then compared.
 */
using System;
using System.Linq;
using System.Reflection;
using Message;
using Veltra.Framework.Network.Thrift;
using Xunit;
using Record = Message.Record;

namespace Tests;

public class RecordTests
{
    /// <summary>
    /// The order matters: the records are compared by position with Vectors.All.records, so a new
    /// one needs its vector at the same place.
    /// </summary>
    static readonly Record[] s_agreed =
    [
        new CSLoginMsg("d1", 1, "0.1"),
        new SCServerInfoMsg { CurrentServerTime = 1700000000000, SwitchList = [true, false] },
        new SCLoginMsg { FailSystemInfo = new() { MessageId = 7, Argv = ["é"], TipLevel = new() { Second = -1 } } },
        new CSSetPropertiesMsg(new() { ["name"] = "Ann" }),
        new SCPingMsg(),
    ];

    [Fact]
    public void Records_are_written_and_read_as_agreed()
    {
        Assert.Equal(Vectors.All.records, s_agreed.Select(record => new Vectors.Record(record.GetType().Name, Written(record))));
        foreach (var record in s_agreed)
        {
            // The copy starts from the parameterless constructor, so whatever it holds after Read
            // came out of the bytes.
            var copy = (Record)Activator.CreateInstance(record.GetType())!;
            copy.Read(new(Convert.FromHexString(Written(record))));
            Assert.Equal((Written(record), record.ToString()), (Written(copy), copy.ToString()));
        }
    }

    [Fact]
    public void Setting_a_field_marks_that_field()
    {
        var types = typeof(Record).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(Record))).ToList();
        // The fixed count keeps the loop from passing on an empty or shortened list. It has to
        // change when a record type is added.
        Assert.Equal(26, types.Count);
        foreach (var type in types)
        {
            var fields = type.GetProperties()
                .Select(property => (property, mark: property.GetCustomAttribute<OptAttribute>()))
                .Where(field => field.mark != null);
            foreach (var (property, mark) in fields)
            {
                var record = (Record)Activator.CreateInstance(type)!;
                // Through reflection null becomes the default of a value type, such as 0 for an
                // int. Setting a property must therefore leave a mark even when its value doesn't
                // change.
                property.SetValue(record, null);
                // Asking for the ids 0 to 127 also shows that no neighbouring field was marked.
                Assert.Equal([mark!.Id], Enumerable.Range(0, 128).Where(record.IsSet));
            }
        }
    }

    /// <summary>
    /// A field is a type byte, a two-byte id and the value, and 00 ends the record. In the first
    /// row 0f announces a list under id 1, where CharName is a text (0b). It is stepped over, and
    /// the text "x" (length 1, byte 78) is taken after it. In the last row the second, empty text
    /// replaces the first.
    /// </summary>
    [Theory]
    [InlineData("0f 0001 08 00000001 00000005 0b 0001 00000001 78 00", "x")] // a list where the text belongs, then the text
    [InlineData("0d 0029 0b0b 00000001 00000001 61 00000001 62 0b 0001 00000001 78 00", "x")] // an unknown id
    [InlineData("0b 0001 00000001 78 0b 0001 00000000 00", "")] // twice
    public void What_does_not_fit_is_skipped(string bytes, string name) =>
        Assert.Equal(name, Read(new CSSampleMsg(), bytes).CharName);

    /// <summary>
    /// A map names its key type, value type and count before its pairs. With 0b08 the values are
    /// numbers, so Props stays null. In the second row "a" is first "b" and then "c", and the later
    /// pair wins.
    /// </summary>
    [Theory]
    [InlineData("0d 0001 0b08 00000001 00000001 61 00000001 00", null)] // numbers for values
    [InlineData("0d 0001 0b0b 00000002 00000001 61 00000001 62 00000001 61 00000001 63 00", "c")] // the same key twice
    public void A_container_is_taken_when_it_holds_what_it_should(string bytes, string? value) =>
        Assert.Equal(value, Read(new Properties(), bytes).Props?["a"]);

    /// <summary>
    /// The first two rows are well formed to the end, so the refusal comes from the check for
    /// required fields. The lengths ffffffff and 7fffffff are -1 and 2147483647, and other rows
    /// simply stop before their value is complete.
    /// </summary>
    [Theory]
    [InlineData("00", 1)] // a required field is missing
    [InlineData("0b 0001 00000001 64 0a 0002 0000000000000001 0b 0003 00000001 31 00", 1)] // or of another type
    [InlineData("0b 0001 ffffffff", 1)]
    [InlineData("0b 0001 7fffffff 64", 1)]
    [InlineData("0f 0009 0b 7fffffff 00", 1)]
    [InlineData("0b 0001 00000001", 1)]
    [InlineData("08 0002 0000", 1)]
    [InlineData("01 0002 00", 1)] // an unknown type
    public void Bad_bytes_are_refused(string bytes, int kind) =>
        Assert.Equal(kind, (int)Assert.Throws<ThriftException>(() => Read(new CSLoginMsg(), bytes)).Type);

    /// <summary>
    /// The record being read counts as a level itself: 63 nested ones make 64 and pass, 64 make 65
    /// and fail. That is also why there is one more 00 than there are openings.
    /// </summary>
    [Theory]
    [InlineData(63, true)]
    [InlineData(64, false)]
    public void At_most_64_levels_may_be_open(int below, bool passes)
    {
        // An unknown field with records in records.
        string bytes = string.Concat(Enumerable.Repeat("0c0009", below)) + string.Concat(Enumerable.Repeat("00", below + 1));
        // The full name is needed because Record alone means Message.Record here.
        var error = Xunit.Record.Exception(() => Read(new SCPingMsg(), bytes));
        Assert.Equal(passes ? null : ThriftException.Kind.DepthLimit, (error as ThriftException)?.Type);
        Assert.Equal(passes ? null : "Depth limit exceeded", error?.Message);
    }

    [Fact]
    public void An_optional_field_is_written_when_it_was_set_to_something()
    {
        // Empty text counts as something and is written with length 0, while null leaves just the
        // closing 00.
        Assert.Equal("0b00010000000000", Written(new CSSampleMsg { CharName = "" }));
        Assert.Equal("00", Written(new CSSampleMsg { CharName = null }));
        Assert.Equal("0b0014000000016100", Written(new SCSampleMsg { ServerResponse = "a" }));
        // A required field that is null can't be left out, so writing fails and names the record
        // and the field.
        var error = Assert.Throws<ThriftException>(() => Written(new CSLoginMsg { DeviceId = "a" }));
        Assert.Contains("CSLoginMsg.ClientVersion", error.Message);
    }

    /// <summary>
    /// A new CSLoginMsg shows its three fields though none was set, while TipLevel or MailInfo show
    /// just what was. A missing text prints as nothing, a missing record as &lt;null&gt;, and the
    /// password is masked.
    /// </summary>
    public static TheoryData<Record, string> Texts => new()
    {
        { new TipLevel { Second = 3 }, "TipLevel(Second: 3)" },
        { new CSLoginMsg(), "CSLoginMsg(DeviceId: , GsId: 0, ClientVersion: )" },
        { new SCSystemInfoMsg(), "SCSystemInfoMsg(SystemInfo: <null>)" },
        { new SCLoginMsg { FailSystemInfo = new() { Argv = ["a", "b"] } }, "SCLoginMsg(FailSystemInfo: SystemInfo(Argv: [a, b]))" },
        { new Properties { Props = new() { ["a"] = "1", ["b"] = "2" } }, "Properties(Props: {a: 1, b: 2})" },
        { new MailInfo { State = MailState.READ }, "MailInfo(State: READ)" },
        { new UserPasswordLogin { Username = "ann", Password = "x" }, "UserPasswordLogin(Username: ann, Password: ***)" },
    };

    /// <summary>
    /// The rows are enumerated when the test runs and not at discovery, so the runner needn't
    /// serialize the records.
    /// </summary>
    [Theory]
    [MemberData(nameof(Texts), DisableDiscoveryEnumeration = true)]
    public void A_record_is_shown_on_one_line(Record record, string text) => Assert.Equal(text, record.ToString());

    static string Written(Record record)
    {
        var protocol = new ThriftProtocol();
        record.Write(protocol);
        return Convert.ToHexStringLower(protocol.ToArray());
    }

    /// <summary>
    /// The spaces must go because FromHexString refuses them. The same record is returned, so that
    /// a caller can go straight on to its fields.
    /// </summary>
    static T Read<T>(T record, string bytes) where T : Record
    {
        record.Read(new(Convert.FromHexString(bytes.Replace(" ", ""))));
        return record;
    }
}
