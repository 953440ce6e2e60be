/*
 * Sends component data through packing, loading and copying and compares the result with what was
 * written. Everything describes a tree that covers the kinds of members, and CheckEverything
 * verifies it on the template, on a copy and on a copy of that copy. Further tests cover save
 * hooks, content whose classes have changed since packing, and damaged bytes. The nested classes
 * are the material for this, so their member names, types and defaults are part of the
 * expectations.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using Engine;
using Xunit;
using static Tests.engine.templates.Packed;

namespace Tests.engine.templates;

public class TemplateTests
{
    /// <summary>
    /// 128 uses the top bit of the byte and long.MinValue below the widest range, so a value read
    /// with the wrong size or sign would show.
    /// </summary>
    [Flags]
    enum Mode : byte { Slow = 1, Loud = 128 }

    enum Sign : long { Far = long.MinValue, Near = 1 }

    struct Place
    {
        public Vector2 At;
        public SceneObject? Who;
    }

    abstract class Effect { public float Power = 1; }

    sealed class Blur : Effect { public int Steps; }

    sealed class Bloom : Effect { public Effect? Inner; public List<Place> Places = []; }

    sealed class Frame
    {
        public Panel? Panel;
        public string? Title;
        public long Size;
    }

    /// <summary>Has the same number of members as a frame, so that damaged bytes can mix the two up.</summary>
    sealed class Panel
    {
        public byte Left, Right;
        public long Size;
    }

    /// <summary>
    /// Holds one member for each kind of value. Members with a default other than zero show whether
    /// loading has touched them.
    /// </summary>
    class Kinds : ScriptComponent
    {
        public bool Bool;
        public byte Byte;
        public short Short;
        public ushort UShort;
        public int Int;
        public uint UInt;
        public long Long;
        public float Float;
        public double Double;
        /// <summary>
        /// No draft gives Untouched a value, so it must keep "as made".
        /// </summary>
        public string? Text, Untouched = "as made";
        /// <summary>
        /// A private field is saved because of its attribute, under the name "mode" that the draft
        /// uses.
        /// </summary>
        [Saved("mode")] Mode _mode;
        public Sign Sign;
        public Vector2 Vector2;
        public Vector3 Vector3;
        public Vector4 Vector4;
        public Quaternion Quaternion;
        public Color Color;
        public Color32 Color32;
        public Rect Rect;
        public Bounds Bounds;
        public LayerMask Mask;
        public Curve? Curve;
        public SceneObject? Thing;
        public Kinds? Neighbour;
        public AssetList? Asset;
        public Place Place;
        /// <summary>
        /// None starts with an object, and the draft stores null for it, so the null has to replace
        /// the default.
        /// </summary>
        public Effect? Effect, None = new Blur();
        public Frame? Frame;
        public int[] Ints = [];
        public List<string?>? Texts;
        public Mode[] Modes = [];
        public bool[] Bools = [];
        public List<Transform?> Targets = [];
        public Effect?[] Effects = [];
        public List<Curve> Curves = [];
        [NotSaved] public int Running;
        /// <summary>
        /// Doubling in the setter counts the assignments: 4 in the draft becomes 8 in the template,
        /// 16 in a copy and 32 in a copy of that. It also proves that the value goes through the
        /// setter.
        /// </summary>
        [Saved] public int Twice { get; set => field = value * 2; }

        public Mode ReadMode => _mode;
    }

    /// <summary>
    /// The infinite tangent and the non-default wrap mode are there to be checked for loss.
    /// </summary>
    static readonly Curve s_curve = new(new CurveKey(0, 1), new CurveKey(2, 3, float.PositiveInfinity)) { After = WrapMode.PingPong };

    /// <summary>
    /// References go by position: the root is object 0 with a Transform and two Kinds, the child
    /// object 1 with a Transform and one. So DraftInner(1, 1) is the child's Kinds, DraftInner(0,
    /// 2) the root's second, and DraftInner(1) the child object itself.
    /// </summary>
    static DraftTree Everything() => Tree(
        Object("Root", -1,
            Record<Kinds>(
                ("Bool", true), ("Byte", (byte)200), ("Short", (short)-2), ("UShort", (ushort)60000),
                ("Int", int.MinValue), ("UInt", uint.MaxValue), ("Long", long.MinValue),
                ("Float", 0.5f), ("Double", 1e300), ("Text", "Größe 大"), ("mode", Mode.Slow | Mode.Loud), ("Sign", Sign.Far),
                ("Vector2", new Vector2(1, 2)), ("Vector3", new Vector3(1, 2, 3)),
                ("Vector4", new Vector4(1, 2, 3, 4)), ("Quaternion", new Quaternion(0, 1, 0, 0)),
                ("Color", new Color(0.1f, 0.2f, 0.3f, 0.4f)), ("Color32", new Color32(1, 2, 3, 4)),
                ("Rect", new Rect(1, 2, 3, 4)), ("Bounds", new Bounds(Vector3.One, Vector3.Up)),
                ("Mask", new LayerMask(5)), ("Curve", s_curve),
                ("Thing", new DraftInner(1)), ("Neighbour", new DraftInner(1, 1)),
                ("Asset", new AssetReference("Assets/List.asset", typeof(AssetList))),
                ("Place", Record<Place>(("At", new Vector2(7, 8)), ("Who", new DraftInner(0)))),
                ("Effect", Record<Bloom>(
                    ("Inner", Record<Blur>(("Steps", 3))),
                    ("Places", List(Record<Place>(("Who", new DraftInner(1))), Record<Place>(("At", new Vector2(9, 9))))))),
                ("None", null),
                ("Frame", Record<Frame>(
                    ("Panel", Record<Panel>(("Left", (byte)0), ("Right", (byte)0), ("Size", 5L))), ("Title", "x"), ("Size", 6L))),
                ("Ints", List(1, 2, 3)), ("Texts", List("a", null, "")), ("Modes", List(Mode.Loud)), ("Bools", List(true, false)),
                ("Targets", List(new DraftInner(1, 0), null, new DraftInner(0, 0))),
                ("Effects", List(Record<Blur>(("Power", 4f)), null, Record<Bloom>())),
                ("Curves", List(s_curve)), ("twice", 4)),
            Record<Kinds>(("Int", 5), ("enabled", false))),
        Object("Child", 0, Record<Kinds>(("Neighbour", new DraftInner(0, 2)))));

    /// <summary>
    /// Expects the references inside the tree to lead to objects below the given root, so a copy
    /// that still pointed into its template would fail. The asset lies outside the tree and must
    /// stay the same object.
    /// </summary>
    static void CheckEverything(SceneObject root, AssetList asset, int twice)
    {
        var child = root.Transform.GetChild(0).Object;
        var k = root.Get<Kinds>()!;
        var second = root.GetAll<Kinds>()[1];
        Assert.Equal((true, (byte)200, (short)-2, (ushort)60000, int.MinValue, uint.MaxValue, long.MinValue),
            (k.Bool, k.Byte, k.Short, k.UShort, k.Int, k.UInt, k.Long));
        Assert.Equal((0.5f, 1e300, "Größe 大", "as made", Mode.Slow | Mode.Loud, Sign.Far),
            (k.Float, k.Double, k.Text, k.Untouched, k.ReadMode, k.Sign));
        Assert.Equal((new Vector2(1, 2), new Vector3(1, 2, 3), new Vector4(1, 2, 3, 4), new Quaternion(0, 1, 0, 0)),
            (k.Vector2, k.Vector3, k.Vector4, k.Quaternion));
        Assert.Equal(
            (new Color(0.1f, 0.2f, 0.3f, 0.4f), new Color32(1, 2, 3, 4), new Rect(1, 2, 3, 4), new Bounds(Vector3.One, Vector3.Up), 5),
            (k.Color, k.Color32, k.Rect, k.Bounds, k.Mask.value));
        Assert.Equal(s_curve.Keys, k.Curve!.Keys);
        Assert.Equal((WrapMode.Hold, WrapMode.PingPong), (k.Curve.Before, k.Curve.After));
        Assert.Same(child, k.Thing);
        Assert.Same(child.Get<Kinds>(), k.Neighbour);
        Assert.Same(second, child.Get<Kinds>()!.Neighbour);
        Assert.Same(asset, k.Asset);
        Assert.Equal((new Vector2(7, 8), root), (k.Place.At, k.Place.Who));
        var bloom = Assert.IsType<Bloom>(k.Effect);
        Assert.Equal((3, 1f), (Assert.IsType<Blur>(bloom.Inner).Steps, bloom.Power));
        // The first place was stored without At and the second without Who. What is left out takes
        // the default of its type.
        Assert.Equal([(default, child), (new Vector2(9, 9), null)], bloom.Places.Select(p => (p.At, p.Who)));
        Assert.Null(k.None);
        Assert.Equal((5, "x", 6), (k.Frame!.Panel!.Size, k.Frame.Title, k.Frame.Size));
        Assert.Equal([1, 2, 3], k.Ints);
        Assert.Equal(["a", null, ""], k.Texts!);
        Assert.Equal([Mode.Loud], k.Modes);
        Assert.Equal([true, false], k.Bools);
        Assert.Equal([child.Transform, null, root.Transform], k.Targets);
        Assert.Equal([typeof(Blur), null, typeof(Bloom)], k.Effects.Select(e => e?.GetType()));
        Assert.Equal(4, k.Effects[0]!.Power);
        Assert.Equal(s_curve.Keys, k.Curves.Single().Keys);
        Assert.Equal((twice, 0), (k.Twice, k.Running));
        Assert.Equal((5, false, true), (second.Int, second.Enabled, k.Enabled));
    }

    [Fact]
    public void Every_kind_of_member_reaches_the_template_and_its_copies()
    {
        using var game = new TestGame();
        var asset = DataAsset.Create<AssetList>();
        // The asset fills the one outside reference that the draft makes.
        var template = Template(Everything(), asset);
        CheckEverything(template, asset, 8);
        // Running isn't saved, so the copies must show 0 although the template now has 1.
        template.Get<Kinds>()!.Running = 1;

        var copy = SceneObject.Copy(template);
        CheckEverything(copy, asset, 16);
        CheckEverything(SceneObject.Copy(copy), asset, 32);
        Assert.Equal("Root", copy.Name);

        // These members are data owned by the component. If copies shared them, changing one copy
        // would change the template.
        var (from, to) = (template.Get<Kinds>()!, copy.Get<Kinds>()!);
        (object?, object?)[] own =
        [
            (from.Curve, to.Curve),
            (from.Effect, to.Effect),
            (((Bloom)from.Effect!).Places, ((Bloom)to.Effect!).Places),
            (from.Ints, to.Ints),
            (from.Texts, to.Texts),
            (from.Effects[0], to.Effects[0]),
            (from.Curves[0], to.Curves[0]),
        ];
        Assert.All(own, pair => Assert.NotSame(pair.Item1, pair.Item2));
        // Takes the change from above back, then checks that making the copies has left the
        // template as it was.
        template.Get<Kinds>()!.Running = 0;
        CheckEverything(template, asset, 8);
        Assert.Empty(game.Log);
    }

    /// <summary>
    /// A dictionary that is saved as two lists with matching positions. BeforeSave fills them from
    /// the entries and AfterLoad builds the entries from them.
    /// </summary>
    sealed class Words : Dictionary<string, int>, ISavedHooks
    {
        [Saved] readonly List<string> _keys = [];
        [Saved] readonly List<int> _values = [];

        public void BeforeSave()
        {
            _keys.Clear();
            _values.Clear();
            _keys.AddRange(Keys);
            _values.AddRange(Values);
        }

        public void AfterLoad()
        {
            // Add refuses a key that exists already, so old entries have to go first.
            Clear();
            for (var i = 0; i < _keys.Count; i++) Add(_keys[i], _values[i]);
        }
    }

    /// <summary>
    /// Stored lags one behind Real, which shows whether both hooks ran: 4 in the draft must arrive
    /// as a Real of 5.
    /// </summary>
    sealed class Counter : Component, ISavedHooks
    {
        public Words Words = [];
        public Counter? Other;
        public int Stored;
        [NotSaved] public int Real;

        public void BeforeSave() => Stored = Real - 1;
        public void AfterLoad() => Real = Stored + 1;
    }

    [Fact]
    public void Hooks_rebuild_what_is_not_saved_itself()
    {
        using var game = new TestGame();
        // The keys are fixed at two, so the number of values decides whether the lists match.
        DraftTree Draft(params object?[] values)
        {
            var words = Record<Words>(("_keys", List("one", "two")), ("_values", List(values)));
            return Tree(Object("Root", -1, Record<Counter>(("Stored", 4), ("Other", new DraftInner(0, 1)), ("Words", words))));
        }

        var template = Template(Draft(1, 2));
        var live = SceneObject.Copy(template.Get<Counter>()!);
        Assert.Equal((5, 2), (live.Real, live.Words["two"]));
        // Stored still holds 4 here. If copying skipped BeforeSave, the copy would come out with a
        // Real of 5 instead of 3.
        live.Words["three"] = live.Real = 3;
        var copy = SceneObject.Copy(live);
        // Other refers to the counter itself, and in the copy it must refer to the copy.
        Assert.Equal((3, 3, copy), (copy.Real, copy.Words["three"], copy.Other));
        Assert.Equal(2, template.Get<Counter>()!.Words.Count);

        // Two keys with a single value make AfterLoad reach past the end of _values. This comes
        // out while packing, as an InvalidDataException that starts with the component's name.
        Assert.StartsWith("Counter: ", Assert.Throws<InvalidDataException>(() => Bytes(Draft(1))).Message);
    }

    /// <summary>
    /// Older is packed and then read as Newer, whose name is equally long, as Renamed demands.
    /// </summary>
    sealed class Older : Component
    {
        public string Gone = "", Name2 = "";
        public List<Place> Rows = [];
        public int Count;
        public float Size;
        public int[] Steps = [];
        public string Last = "";
    }

    /// <summary>
    /// Shares some names with Older, but in another order and with other types, and adds a member
    /// that the bytes don't have.
    /// </summary>
    sealed class Newer : Component
    {
        public string Last = "";
        public double[] Steps = [];
        public int Size = 6;
        public float Count;
        public int Added = 7;
    }

    sealed class Away : Component { public Effect? Effect; public List<Effect> All = []; public Curve? Curve; }

    [Fact]
    public void Content_of_another_program_loads_as_far_as_both_know_it()
    {
        using var game = new TestGame();
        // Away becomes "Lost", a class that doesn't exist. Its nested records, list and curve must
        // be skipped exactly, or the components after it would be read from the wrong place.
        var bytes = Bytes(Tree(Object("Root", -1,
            Record<Away>(("Effect", Record<Bloom>(("Places", List(Record<Place>())))), ("All", List(Record<Blur>())), ("Curve", s_curve)),
            Record<Older>(
                ("Gone", "x"), ("Rows", List(Record<Place>(), Record<Place>())),
                ("Count", 3), ("Size", 2.5f), ("Steps", List(1, 2)), ("Last", "end")),
            Record<Older>(("Gone", "y")))));
        var notes = new ReadNotes("some bundle");
        for (var time = 0; time < 2; time++)
        {
            var template = new SceneObject(new Transform());
            ((IPackedAsset)template).Load(new("Test.prefab", Renamed(Renamed(bytes, "Older", "Newer"), "Away", "Lost"), [], notes));
            var newer = template.GetAll<Newer>();
            Assert.Equal(2, newer.Length);
            // The int 3 fits into the float Count. The stored 2.5 isn't forced into the int Size,
            // which keeps its 6, and Added keeps its 7.
            Assert.Equal(("end", 3f, 6, 7), (newer[0].Last, newer[0].Count, newer[0].Size, newer[0].Added));
            Assert.Equal([1, 2], newer[0].Steps);
        }
        // Both loads share the same notes, and both Older records hold the unknown "Gone", yet
        // repeated findings add no further lines.
        Assert.Equal(4, game.Log.Count);
        Assert.All(game.Log, line => Assert.StartsWith("some bundle: ", line.Text));
    }

    /// <summary>
    /// Whatever happens to the bytes, loading must either work or throw InvalidDataException, and
    /// it must not claim much memory on the way.
    /// </summary>
    [Fact]
    public void Damaged_bytes_end_in_one_known_exception()
    {
        using var game = new TestGame();
        // Log.Enabled is static and would stay off for later tests, so it is turned back on in the
        // finally block even if a case fails.
        Log.Enabled = false;
        try
        {
            var bytes = Bytes(Everything());
            // Builds the cache of all type names, whose memory doesn't count below.
            SavedType.Find("", typeof(object));
            // The fixed seed makes the random cases the same in each run, so a reported case
            // number can be found again.
            var random = new Random(5);
            // Small numbers and the extremes 0x7F and 0xFF are tried at every position, 18 values
            // for each.
            byte[] values = [.. Enumerable.Range(0, 16).Select(value => (byte)value), 0x7F, 0xFF];
            var cutShort = Enumerable.Range(0, bytes.Length).Select(length => bytes[..length]);
            var withOneOther = Enumerable.Range(0, bytes.Length).SelectMany(at => values.Select(value => With(bytes, at, value)));
            var withTwoOthers = Enumerable.Range(0, 3000).Select(_ => Spoil(Spoil(bytes, random), random));
            // The shortened cases come first, so an index below bytes.Length means that the end is
            // missing.
            foreach (var (i, damaged) in cutShort.Concat(withOneOther).Concat(withTwoOthers).Index())
            {
                // Counts this thread's allocations only, so work on other threads doesn't disturb
                // the limit.
                var before = GC.GetAllocatedBytesForCurrentThread();
                // Reading members fails if a value was stored with the wrong type.
                var error = Xunit.Record.Exception(() =>
                    Template(damaged, new EngineObject?[1]).GetAll<Kinds>().Sum(k => k.Frame?.Panel?.Size));
                // Shortened bytes have to fail. A changed byte may go unnoticed, for instance if
                // it only alters a number.
                Assert.True(error is null && i >= bytes.Length || error is InvalidDataException, $"case {i}: {error}");
                // The limit is 1 MiB. A damaged length must be refused before memory is set aside
                // for it.
                Assert.True(GC.GetAllocatedBytesForCurrentThread() - before < 1 << 20,
                    $"case {i} took {GC.GetAllocatedBytesForCurrentThread() - before} bytes");
            }
        }
        finally { Log.Enabled = true; }

        static byte[] Spoil(byte[] bytes, Random random) => With(bytes, random.Next(bytes.Length), (byte)random.Next(256));

        static byte[] With(byte[] bytes, int at, byte value)
        {
            // Works on a copy, since the cases are made one by one from the same original bytes.
            bytes = [.. bytes];
            bytes[at] = value;
            return bytes;
        }
    }
}
