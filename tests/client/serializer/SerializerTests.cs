/*
 * Saves objects with BinarySerializer, loads them back and compares the outcome, both as raw bytes
 * and through a BinaryAsset. BytesOf and Load work on bare bytes and make a new asset per call, so
 * nothing but the bytes passes from the save to the load. Tests that need object references to
 * survive call Save and Load on one asset instead, since it keeps those objects beside the bytes.
 * Errors are read from the log of _game, which starts empty for each case because xunit constructs
 * the class anew.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Text;
using Engine;
using Veltra;
using Xunit;
using static Veltra.Serialize.Option;

namespace Tests;

public sealed class SerializerTests : IDisposable
{
    /// <summary>
    /// Type ids in hex, in the byte order of the stream, for int, the open list, the open
    /// dictionary and string. A 00 byte introduces such an id, so 3 in an object field is 00, the
    /// sixteen bytes of Int, then 03000000.
    /// </summary>
    const string Int = "1ae2cb25edc3ff4897d74dd96e1ea91e", List = "e3540a6ec919d34dac17edc41303f18a",
        Map = "97a32699977ebb4bbca4932afe15d06f", Text = "2b1b4d8588f7cd46a132f4373512dba7";

    readonly TestGame _game = new();

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// With a single field, the bytes after the header are those of one value. T is the declared
    /// type and decides whether the type is written too: 3 in a Box of object carries its id, while
    /// a Box of LogKind holds just 02000000.
    /// </summary>
    class Box<T>
    {
        public T? value;
    }

    /// <summary>An object whose member has this declared type and value, and its bytes after the header.</summary>
    public static TheoryData<object, string> Values => new()
    {
        { new Box<object>(), "fe" },
        { new Box<object> { value = new() }, "ff" },
        { new Box<object> { value = new List<int> { 5, 7 } }, $"00{List}00{Int}020000000500000007000000" },
        { new Box<object> { value = 3 }, $"00{Int}03000000" },
        { new Box<List<List<int>?>> { value = [[1], null] }, "ff02000000ff0100000001000000fe" },
        { new Box<LogKind> { value = LogKind.Warning }, "02000000" },
        { new Box<Guid> { value = new("ebb1be21-c35c-4701-a6fe-61e2afdd42d9") }, "21beb1eb5cc30147a6fe61e2afdd42d9" },
        { new Box<decimal> { value = -1.5m }, "0f000000000000000000000000000180" },
        { new Box<string> { value = "ä" }, "ff02c3a4" },
        { new Box<char[]> { value = ['ä', 'ö', 'ü'] }, "ff03000000c3a4c3b6c3bc" },
        { new Box<byte[]> { value = [1, 2] }, "ff020000000102" },
        { new Box<Dictionary<string, bool>> { value = new() { ["a"] = true } }, "ff01000000ff016101" },
        { new Box<Type> { value = typeof(List<>) }, $"fffd{List}" },
        { new Box<Type> { value = typeof(int[][,]) }, $"ff02{Int}0201" },
        { new Box<Type> { value = typeof(Dictionary<string, List<int>>) }, $"ff00{Map}00{Text}00{List}00{Int}" },
        { new Box<DateTime[]> { value = new DateTime[3] }, "ff03000000" },
        { new Derived(), "0201040305" },
    };

    /// <summary>
    /// Derived must give 02 01 04 03 05: the base class comes before the derived one, and within
    /// each class the fields come before the properties, whatever their order in the text. So first
    /// and _second precede Third, and fourth precedes Last.
    /// </summary>
    class Base
    {
        [SerializeMember] public virtual byte Third { get; set; } = 4;
        public byte first = 2;
        [Saved] byte _second = 1;
        /// <summary>
        /// A static field, a NonSerialized one and a private one without an attribute are left out.
        /// All three hold 9, so a 09 in the bytes would show that one of them slipped in.
        /// </summary>
        public static byte common = 9;
        [NonSerialized] public byte state = 9;
        byte _hidden = 9;

        public byte Sum => (byte)(_second + _hidden);
    }

    sealed class Derived : Base
    {
        [Saved] byte Last { get; set; } = 5;
        /// <summary>
        /// The attribute isn't enough for a property without a setter, since a load couldn't put
        /// the value back. If it were written, a second 05 would end the bytes.
        /// </summary>
        [SerializeMember] byte OnlyRead => Last;
        public byte fourth = 3;
    }

    [Theory]
    [MemberData(nameof(Values))]
    public void Bytes_of_a_value(object box, string expected)
    {
        var bytes = BytesOf(box);
        Assert.Equal("01000000" + expected, Convert.ToHexStringLower(bytes));
        // The copy comes from the parameterless constructor, so types listed in Values need one.
        var copy = Activator.CreateInstance(box.GetType())!;
        Assert.True(Load(bytes, copy));
        // Boxes don't define equality, so the copy is compared by saving it again.
        Assert.Equal(bytes, BytesOf(copy));
    }

    /// <summary>
    /// Both hook interfaces leave a trace in the order of their calls. The save hooks write to
    /// calls, which is saved itself, so the loaded text shows which hooks ran before it was
    /// written. The load hooks write to loading.
    /// </summary>
    sealed class Everything : ISavedHooks, ISerializationCallback
    {
        public bool flag = true;
        public char letter = 'é';
        public sbyte s8 = -8;
        public ushort u16 = 16;
        public long s64 = long.MinValue;
        public double real = 0.1;
        public Vector3 place = new(1, 2, 3);
        public Color[]? colors = [Color.Clear, new(1, 0.5f, 0)];
        public Curve swing = new(new CurveKey(0, 1), new CurveKey(2, 3)) { After = WrapMode.Loop };
        public object[] mixed = ["text", 2f, TextAnchor.MiddleCenter, new[] { "a" }, new Vector2(4, 5)];
        public Dictionary<int, List<Box<string>>> shelves = new() { [3] = [new() { value = "three" }] };
        public SceneObject? first;
        public Component? second;
        /// <summary>
        /// A type that the format can't hold: the save and the load log one error each but still
        /// succeed, and the loaded field ends as 0 instead of its initial 4.
        /// </summary>
        public nint pointer = 4;
        public string calls = "";
        /// <summary>
        /// Must stay out of the stream, or loading would overwrite the "a" that OnBeforeDeserialize
        /// has just put here.
        /// </summary>
        [NonSerialized] public string loading = "";

        void ISavedHooks.BeforeSave() => calls += "b";
        void ISavedHooks.AfterLoad() => loading += "c";
        void ISerializationCallback.OnBeforeSerialize() => calls += "a";
        void ISerializationCallback.OnAfterSerialize() => loading += "-";
        void ISerializationCallback.OnBeforeDeserialize() => loading += "a";
        void ISerializationCallback.OnAfterDeserialize() => loading += "b";
    }

    [Theory]
    [InlineData(Default, "ab")]
    [InlineData(IncludeThis, "abab")]
    public void A_graph_comes_back_through_a_copy_of_the_asset(Serialize.Option option, string calls)
    {
        var scene = new SceneObject("lamp");
        var saved = new Everything { first = scene, second = scene.Transform };
        var asset = Asset();
        Assert.True(asset.Save(option, typeof(Everything), saved));
        // The two objects are the lamp and its transform, which are kept as references and not
        // written out as values.
        Assert.Equal(2, asset.Count);

        // These members start with other values than in saved, so they can match at the end only
        // if the load has filled them.
        var loaded = new Everything { place = default, colors = null, swing = new(), mixed = [], shelves = [] };
        // Loading from a copy of the asset shows that both the bytes and the kept references are
        // carried over by Copy.
        Assert.True(SceneObject.Copy(asset).Load(option, typeof(Everything), loaded));

        Assert.Equal((calls, "abc"), (loaded.calls, loaded.loading));
        Assert.Equal((0, scene, scene.Transform), (loaded.pointer, loaded.first, loaded.second));
        Assert.Matches("^Binary Writing Unknown type : System.IntPtr Position : [0-9]+\nBinary Reading unknown type : System.IntPtr$",
            string.Join('\n', _game.Errors));
        // BytesOf runs the save hooks, which append to calls, so both objects start from an empty
        // text. The pointers still differ, 4 against 0, so equal bytes also show that the
        // pointer's value isn't written.
        saved.calls = loaded.calls = "";
        Assert.Equal(BytesOf(saved), BytesOf(loaded));
    }

    /// <summary>
    /// ISerializeRef makes instances shared: a person met twice is stored once and comes back as
    /// one object. Chain lacks the interface and is written by value, so a circle of chains can't
    /// be saved.
    /// </summary>
    sealed class Person : ISerializeRef
    {
        public string name = "";
        public Person? friend;
        public List<Person> others = [];
    }

    [Theory]
    [InlineData(Default)]
    [InlineData(IncludeThis)]
    public void Shared_objects_stay_the_same_ones(Serialize.Option option)
    {
        var ann = new Person { name = "Ann" };
        var bob = new Person { name = "Bob", friend = ann };
        ann.friend = bob;
        ann.others = [bob, ann];
        var asset = Asset();
        Assert.True(asset.Save(option, typeof(Person), ann));

        var loaded = new Person();
        Assert.True(asset.Load(option, typeof(Person), loaded));
        Assert.Equal(("Ann", "Bob"), (loaded.name, loaded.friend!.name));
        // The way back from Bob has to end at the very object handed to Load, not at a second Ann.
        Assert.Same(loaded, loaded.friend.friend);
        Assert.Same(loaded.friend, loaded.others[0]);
        Assert.Same(loaded, loaded.others[1]);
    }

    /// <summary>
    /// The stream has a reference to the person but not her name, since the data of shared objects
    /// goes to the asset. BytesOf and Load use different assets, so the load still succeeds but
    /// leaves a blank Person that IsMissing recognises.
    /// </summary>
    [Fact]
    public void Without_an_asset_shared_objects_go_missing()
    {
        var box = new Box<Person> { value = new() { name = "Ann" } };
        var bytes = BytesOf(box);
        Assert.Equal("01000000ff00000000", Convert.ToHexStringLower(bytes));
        Assert.True(Load(bytes, box));
        Assert.Equal("", box.value.name);
        Assert.True(SerializeRef.IsMissing(box.value));
    }

    sealed class Chain
    {
        public Chain? next;
    }

    sealed class Room
    {
        public EngineObject? lamp;
        public object? any;
        public Chain? chain;
    }

    /// <summary>
    /// The link is its own successor, so writing it by value would go on without end if the saver
    /// didn't stop at 500 levels.
    /// </summary>
    static Chain Circle()
    {
        var link = new Chain();
        return link.next = link;
    }

    /// <summary>
    /// Values for Room.any and Room.chain, and a part of the expected error. The first three have
    /// no type id to write in an object field; a Guid is fine where the field is declared as Guid,
    /// as Values shows.
    /// </summary>
    public static TheoryData<object?, object?, string> Unsaved => new()
    {
        { new Chain(), null, "it has no 'SerializeTypeAttribute' attribute or it not in Runtime-dll : Chain" },
        { typeof(int), null, "Runtime-dll : RuntimeType" },
        { Guid.Empty, null, "Runtime-dll : Guid" },
        { null, Circle(), "more than 500 levels" },
    };

    [Theory]
    [MemberData(nameof(Unsaved))]
    public void A_save_that_fails_changes_nothing(object? any, object? chain, string error)
    {
        var asset = Asset();
        var room = new Room { lamp = new SceneObject("lamp") };
        Assert.True(asset.Save(Default, typeof(Room), room));

        // The lamp is the first field, so the failure comes after it has been dealt with. The
        // asset must nevertheless keep its earlier bytes and its single reference.
        Assert.False(asset.Save(Default, typeof(Room), new Room { lamp = room.lamp, any = any, chain = (Chain?)chain }));
        Assert.Contains(error, Assert.Single(_game.Errors));

        Assert.Equal(1, asset.Count);
        var loaded = new Room();
        Assert.True(asset.Load(Default, typeof(Room), loaded));
        Assert.Same(room.lamp, loaded.lamp);
    }

    [Fact]
    public void More_elements_without_bytes_than_can_be_loaded_are_not_saved()
    {
        // DateTime elements take no bytes: an array of three is ff03000000, the count alone. The
        // 120,000 here would therefore cost almost nothing to write, and the saver has to refuse
        // them by number, as the loader would.
        var days = new Box<DateTime[][]> { value = [new DateTime[60_000], new DateTime[60_000]] };
        Assert.False(Asset().Save(Default, days.GetType(), days));
        Assert.Contains("Binary Writing", Assert.Single(_game.Errors));
    }

    /// <summary>The object that is filled, the bytes after the header, and the error.</summary>
    public static TheoryData<object, string, string> Unread => new()
    {
        { new Box<object>(), new('0', 34), $"Unknown type GUID : {Guid.Empty} Position : 21" },
        { new Box<Chain>(), $"00{Int}01000000", "a type that doesn't fit" },
        { new Box<object>(), $"fd{List}", "a type that doesn't fit" },
        { new Box<int[]>(), "ff0200000001", "a wrong count : 2" },
        { new Box<byte[]>(), "ffffffffff", "a wrong count : -1" },
        { new Box<List<DateTime>>(), "ffffffff7f", "a wrong count : 2147483647" },
        { new Chain(), new('f', 1200), "more than 500 levels" },
        { new Box<Type>(), "ff" + string.Concat(Enumerable.Repeat("00" + List, 600)), "more than 500 levels" },
    };

    [Theory]
    [MemberData(nameof(Unread))]
    public void Bytes_that_are_refused(object target, string bytes, string error)
    {
        // The header's 4 bytes, a 00 and 16 id bytes make the position 21 of the first case. A
        // count is checked against the bytes left: two ints need 8 where one byte follows. The
        // 1200 letters f are 600 bytes, each opening a further Chain, which passes the limit of
        // 500.
        Assert.False(Load(Convert.FromHexString("01000000" + bytes), target));
        Assert.Contains(error, Assert.Single(_game.Errors));
    }

    [Fact]
    public void Without_an_object_nothing_is_saved_or_loaded()
    {
        var asset = Asset();
        Assert.False(asset.Load(Default, typeof(Chain), new Chain()));
        // An asset that was never saved to just returns false; that isn't worth a log entry.
        Assert.Empty(_game.Log);
        Assert.True(asset.Save(Default, typeof(Chain), new Chain()));
        Assert.False(asset.Save(Default, typeof(Chain), null!));
        Assert.False(asset.Load(Default, null!, new Chain()));
        Assert.False(new BinarySerializer.Saver(Default, asset, null!, Encoding.UTF8).Save(typeof(Chain), new Chain()));
        Assert.False(new BinarySerializer.Loader(Default, asset, [], Encoding.UTF8).Load(typeof(Chain), new Chain()));
        // One assertion for each of the four refused calls: no object, no type, no stream and no
        // bytes.
        Assert.Equal(Enumerable.Repeat(LogKind.Assert, 4), _game.Log.Select(line => line.Kind));
    }

    [Fact]
    public void Damaged_bytes_do_no_harm()
    {
        var whole = BytesOf(new Everything());
        var random = new Random(1);
        Log.Enabled = false;
        // The first rounds cut the bytes off after i of them, from 0 up to one less than the
        // whole. Later rounds keep the length and overwrite one byte, moving on by one position
        // per round. The fixed seed makes a failure repeatable.
        for (var i = 0; i < 5_000; i++)
        {
            var bytes = i < whole.Length ? whole[..i] : [.. whole];
            if (i >= whole.Length) bytes[i % whole.Length] = (byte)random.Next(256);
            var before = GC.GetAllocatedBytesForCurrentThread();
            try { Load(bytes, new Everything()); }
            catch (Exception) { }
            // Refusals and exceptions are both accepted here; what counts is memory. A damaged
            // count must be checked before an array of that size is made, or one round could
            // exceed 10 MB.
            Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 10_000_000);
        }
    }

    static BinaryAsset Asset() => DataAsset.Create<BinaryAsset>();

    /// <summary>
    /// The asset is dropped on return, so references to engine objects or shared objects can't be
    /// resolved from these bytes later.
    /// </summary>
    static byte[] BytesOf(object o)
    {
        var stream = new MemoryStream();
        Assert.True(new BinarySerializer.Saver(Default, Asset(), stream, Encoding.UTF8).Save(o.GetType(), o));
        return stream.ToArray();
    }

    static bool Load(byte[] bytes, object target) =>
        new BinarySerializer.Loader(Default, Asset(), bytes, Encoding.UTF8).Load(target.GetType(), target);
}
