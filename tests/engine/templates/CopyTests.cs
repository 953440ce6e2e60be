/*
 * Checks how templates, scenes and plain assets come to life and are copied. Trees are described
 * with the helpers from Packed, turned into bytes and read back, and the Seeker component notes in
 * its creation step what it can see at that moment. The static list Seeker.Found carries these
 * notes to the assertions, so it is cleared before each use. Other tests hold references to parts
 * of a template that isn't loaded yet, or copy data that loops back to itself.
 */
using System;
using System.Collections.Generic;
using System.IO;
using Engine;
using Engine.Scenes;
using Xunit;
using static Tests.engine.templates.Packed;

namespace Tests.engine.templates;

public class CopyTests
{
    sealed class Node
    {
        public Node? Next;
        public float Weight;
    }

    sealed class Links : DataAsset
    {
        public Node? First;
    }

    /// <summary>
    /// Looks for a partner in two ways: Target is a stored reference, Wanted a name searched in the
    /// scene. Both give "none" if the partner isn't there when the step runs.
    /// </summary>
    sealed class Seeker : ScriptComponent
    {
        public static readonly List<string> Found = [];

        public string Wanted = "";
        public Transform? Target;
        public Node? Chain;

        protected override void CreateStep() =>
            Found.Add($"{Object.Path} at {Transform.Position.x}: {NameOf(Target)} {NameOf(SceneObject.Find(Wanted))}");

        /// <summary>
        /// An engine object counts as false while it is null or still awaited, so such a target
        /// reads "none" too.
        /// </summary>
        static string NameOf(EngineObject? o) => o ? o.Name : "none";
    }

    /// <summary>
    /// DraftInner(1, 0) means component 0 of object 1, which is its Transform, as Object puts that
    /// first. The two point at each other, so neither order of creation could satisfy both unless
    /// the whole tree stands first.
    /// </summary>
    static SceneObject Seekers() => Template(Tree(
        Object("a", -1, Record<Seeker>(("Wanted", "b"), ("Target", new DraftInner(1, 0)))),
        Object("b", 0, Record<Seeker>(("Wanted", "a"), ("Target", new DraftInner(0, 0))))));

    [Fact]
    public void Creation_steps_find_the_whole_copy_in_its_final_place()
    {
        using var game = new TestGame();
        var template = Seekers();
        // Under the stand, at 10 with scale 2, a local 3 becomes 10 + 2 * 3 = 16. With keepWorld
        // it stays at 3. The child has no offset of its own, so it shares the root's position.
        template.Transform.LocalPosition = new(3, 0, 0);
        var stand = new SceneObject("stand");
        stand.Transform.Position = new(10, 0, 0);
        stand.Transform.LocalScale = new(2, 2, 2);
        (Func<SceneObject> Copy, string Root, float Child)[] cases =
        [
            (() => SceneObject.Copy(template), "a at 3", 3),
            (() => SceneObject.Copy(template, new Vector3(5, 0, 0), Quaternion.Identity), "a at 5", 5),
            (() => SceneObject.Copy(template, stand.Transform), "stand/a at 16", 16),
            (() => SceneObject.Copy(template, stand.Transform, keepWorld: true), "stand/a at 3", 3),
            (() => SceneObject.Copy(template, new Vector3(5, 0, 0), Quaternion.Identity, stand.Transform), "stand/a at 5", 5),
            (() => SceneObject.Copy(template.Get<Seeker>()!).Object, "a at 3", 3),
        ];
        foreach (var (copy, root, child) in cases)
        {
            Seeker.Found.Clear();
            var made = copy();
            // The root's step runs before the child's. A root of "stand/a at 16" also gives the
            // path "stand/a/b" for the child.
            Assert.Equal([$"{root}: b b", $"{root.Split(' ')[0]}/b at {child}: a a"], Seeker.Found);
            Assert.NotEqual(template, made);
            // Removes the copy, so that the next case's search by name can't find it.
            SceneObject.DestroyNow(made);
        }
        Assert.Empty(game.Log);
    }

    /// <summary>
    /// Here a and b are two roots. The first already finds the second by name, so no step runs
    /// until both exist.
    /// </summary>
    [Fact]
    public void A_scene_stands_as_a_whole_before_its_first_step()
    {
        using var game = new TestGame();
        var bytes = Bytes(Tree(Object("a", -1, Record<Seeker>(("Wanted", "b"))), Object("b", -1, Record<Seeker>(("Wanted", "a")))));
        Seeker.Found.Clear();
        SceneContent.Read(new("Test.scene", bytes, [])).Enter(SceneManager.ActiveScene);
        Assert.Equal(["a at 0: none b", "b at 0: none a"], Seeker.Found);
    }

    /// <summary>
    /// Others may refer to a template's components before its bytes arrive. PartOf hands out such
    /// components early, and Fill must then use these very objects instead of making new ones.
    /// </summary>
    [Theory, InlineData(false), InlineData(true)]
    public void A_reference_to_a_component_comes_to_life_with_its_template(bool damaged)
    {
        using var game = new TestGame();
        var bytes = Bytes(Tree(Object("a", -1, Record<Seeker>(("Wanted", "x")), Record<Seeker>())));
        var template = (SceneObject)AwaitedAssets.Empty(typeof(SceneObject))!;
        Component[] expected = [AwaitedAssets.PartOf(template, typeof(Transform))!, AwaitedAssets.PartOf(template, typeof(Seeker))!];
        // Awaited components count as false, so none may pass as alive yet. After a failed Fill
        // this must still hold.
        Assert.DoesNotContain(expected, c => c);
        if (damaged)
        {
            Assert.Throws<InvalidDataException>(() => TreeReader.Fill(template, new("Test.prefab", bytes[..^1], [])));
            Assert.DoesNotContain(expected, c => c);
            return;
        }
        TreeReader.Fill(template, new("Test.prefab", bytes, []));
        // The early Transform and the early Seeker take the first matching places. Only the second
        // Seeker is made by Fill.
        Assert.Equal([.. expected, template.GetAll<Seeker>()[1]], template.GetAll<Component>());
        Assert.Equal("x", ((Seeker)expected[1]).Wanted);
    }

    [Theory]
    [InlineData(typeof(CanvasGroup))]
    [InlineData(typeof(RectTransform))]
    public void So_does_one_to_a_part_of_a_canvas(Type part)
    {
        using var game = new TestGame();
        // Built by hand because Packed.Object would put a plain Transform first, where this object
        // needs a RectTransform.
        var screen = new DraftObject { Name = "a" };
        screen.Components.AddRange([Record<RectTransform>(("sizeDelta", new Vector2(30, 40))), Record<CanvasGroup>()]);
        var template = (SceneObject)AwaitedAssets.Empty(typeof(SceneObject))!;
        var expected = AwaitedAssets.PartOf(template, part)!;
        // The == of engine objects treats an awaited one as null. Assert.Same below compares the
        // bare references instead.
        Assert.True(expected == null);
        TreeReader.Fill(template, new("Test.prefab", Bytes(Tree(screen)), []));
        Assert.Same(expected, template.Get(part));
        Assert.Equal(new Vector2(30, 40), ((RectTransform)template.Transform).Rect.Size);
    }

    /// <summary>
    /// Node objects are copied by value along their chain, which would never end in a ring. A
    /// straight chain and an empty one must still work, for components as well as for data assets.
    /// </summary>
    [Fact]
    public void Records_that_refer_back_to_themselves_are_refused()
    {
        using var game = new TestGame();
        var seeker = new SceneObject("ring").Add<Seeker>();
        seeker.Chain = new() { Next = new() { Weight = 2 } };
        Assert.Equal(2, SceneObject.Copy(seeker).Chain!.Next!.Weight);
        // Closes the ring over two nodes. The message must name the class, so that the culprit can
        // be found.
        seeker.Chain.Next.Next = seeker.Chain;
        Assert.Contains(nameof(Node), Assert.Throws<InvalidOperationException>(() => SceneObject.Copy(seeker)).Message);
        seeker.Chain = null;
        Assert.Null(SceneObject.Copy(seeker).Chain);

        var links = DataAsset.Create<Links>();
        links.First = new() { Weight = 3 };
        links.First.Next = links.First;
        Assert.Throws<InvalidOperationException>(() => SceneObject.Copy(links));
        links.First.Next = null;
        Assert.Equal(3, SceneObject.Copy(links).First!.Weight);
    }

    [Fact]
    public void Plain_assets_are_copied_with_what_they_hold()
    {
        using var game = new TestGame();
        var list = DataAsset.Create<AssetList>();
        list.Name = "parts";
        // The list holds itself. Its copy gets an array of its own, but the entries still refer to
        // the original list and template.
        list.Assets = [list, Seekers()];
        var copy = SceneObject.Copy(list);
        Assert.Equal("parts", copy.Name);
        Assert.Equal(list.Assets, copy.Assets);
        Assert.NotSame(list.Assets, copy.Assets);
        var text = new TextAsset();
        ((IPackedAsset)text).Load(new("a.txt", "words"u8.ToArray(), []));
        Assert.Equal("words", SceneObject.Copy(text).Text);
        // A destroyed asset can't be a source any more, although the C# object still exists.
        SceneObject.DestroyNow(list);
        Assert.Throws<DestroyedException>(() => SceneObject.Copy(list));
    }
}
