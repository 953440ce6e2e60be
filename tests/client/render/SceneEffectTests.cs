/*
 * Checks small scene components one at a time: texture scrolling, layer positions, sorting,
 * burning, clip sequences, device levels and particle cleanup. A test builds objects in code,
 * steps the game and looks at the objects or, through Sent, at the values their renderers pass to
 * the shader. Where a component reads its fields as it wakes, the object is switched off first,
 * filled in and then switched on. Several tests end by requiring that nothing was logged as a
 * complaint.
 */
using System;
using System.Linq;
using Engine;
using KZ;
using Tests.engine.animation;
using Tests.engine.rendering;
using UDA;
using Veltra;
using Xunit;

namespace Tests;

/// <summary>The small components that templates put on things in a scene.</summary>
public sealed class SceneEffectTests : IDisposable
{
    readonly TestGame _game = new();
    /// <summary>
    /// One block is reused for reading, and each call of Sent replaces its contents. Values meant
    /// for a renderer must therefore be handed over with SetBlock before the next Sent.
    /// </summary>
    readonly PropertyBlock _sent = new();

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// Passing false keeps the child's local placement, so it sits at the parent's origin.
    /// </summary>
    static SceneObject Child(SceneObject parent, string name = "child")
    {
        var child = new SceneObject(name);
        child.Transform.SetParent(parent.Transform, false);
        return child;
    }

    /// <summary>A value that the renderer hands to its shader.</summary>
    Vector4 Sent(Renderer renderer, string value)
    {
        renderer.GetBlock(_sent);
        // A float is read back as the x of the vector, which is why the tests take .x for single
        // values.
        return _sent.GetVector(value);
    }

    /// <summary>
    /// A renderer holds one block for all components on it, so each must read it, change its own
    /// values and write it back. Here the map line sets x and y of _MainTex_ST and RunUV later
    /// overwrites them, while z, w and _Other survive both.
    /// </summary>
    [Fact]
    public void Components_on_one_renderer_keep_each_others_values()
    {
        var line = new SceneObject("line").Add<LineRenderer>();
        _sent.SetVector("_MainTex_ST", new(1, 1, 0.3f, 0.7f));
        _sent.SetFloat("_Other", 5);
        line.SetBlock(_sent);
        var map = line.Object.Add<KZMapLineRenderer>();
        // The first call comes before a renderer is assigned and must not fail.
        map.SetConfig(1, 1, 1);
        map.lineRenderer = line;
        map.SetPositions([Vector3.Zero, Vector3.One]);
        map.SetConfig(2, 1, 0.5f);
        Assert.Equal(new(2, 1, 0.3f, 0.7f), Sent(line, "_MainTex_ST"));
        Assert.Equal((0.5f, 5), (Sent(line, "_UVSpeedX").x, Sent(line, "_Other").x));
        Assert.Equal(2, line.Points.Length);

        line.Object.Add<RunUV>();
        _game.Step(30, 0.1f);
        var placement = Sent(line, "_MainTex_ST");
        Assert.Equal((0.3f, -0.3f, 0.3f, 0.7f), (MathF.Round(placement.x, 3), MathF.Round(placement.y, 3), placement.z, placement.w));
        Assert.Equal((0.5f, 5), (Sent(line, "_UVSpeedX").x, Sent(line, "_Other").x));

        // Disabling the component also clears the line it drew.
        map.Enabled = false;
        Assert.Empty(line.Points);
    }

    [Fact]
    public void A_texture_still_scrolls_evenly_after_a_week()
    {
        // A frame of 0.3 s at scale 100 lasts 30 s, so a week takes 20160 frames. The long fixed
        // step keeps the fixed updates to about one in 120 frames.
        Time.FixedDelta = 3600;
        Time.Scale = 100;
        // Each of these frames lasts 30 seconds of game time.
        _game.Step(7 * 24 * 3600 / 30, 0.3f);
        Time.Scale = 1;
        var line = new SceneObject("line").Add<LineRenderer>();
        line.Object.Add<RunUV>().m_SpeedU = 1;
        _game.Step();
        for (int frame = 0; frame < 3; frame++)
        {
            float before = Sent(line, "_MainTex_ST").x;
            _game.Step();
            // At 604800 s neighbouring float values lie 0.0625 apart, so an offset worked out from
            // a float clock would jump or stand still and miss this tolerance of 0.001.
            Assert.Equal(TestGame.Frame, Sent(line, "_MainTex_ST").x - before, 0.001f);
        }
    }

    [Fact]
    public void A_layers_position_reaches_the_renderers_that_were_there_when_it_was_switched_on()
    {
        var owner = new SceneObject("owner");
        // Enabling before the component exists must do nothing, and adding it twice must leave
        // one.
        ExternalUtils.EnableTransferLayerPositionComponent(owner);
        ExternalUtils.AddTransferLayerPositionComponent(owner);
        ExternalUtils.AddTransferLayerPositionComponent(owner);
        Assert.Single(owner.GetAll<TransferLayerPosition>());
        var first = Child(owner).Add<MeshRenderer>();
        first.Object.SetActive(false);

        (float, float) Move(float x, MeshRenderer second)
        {
            owner.Transform.Position = new(x, 0, 0);
            _game.Step();
            return (Sent(first, "_LayerPosition").x, Sent(second, "_LayerPosition").x);
        }

        // Adding alone sends nothing; the position is passed on only after the component is
        // enabled.
        Assert.Equal((0, 0), Move(1, first));
        ExternalUtils.EnableTransferLayerPositionComponent(owner);
        // This child comes after the renderers were collected, so it stays at 0 until enabling
        // again collects them anew. The first child is found although it is switched off.
        var second = Child(owner).Add<MeshRenderer>();
        Assert.Equal((2, 0), Move(2, second));
        ExternalUtils.EnableTransferLayerPositionComponent(owner);
        Assert.Equal((3, 3), Move(3, second));
        ExternalUtils.DisableTransferLayerPositionComponent(owner);
        // The destroyed renderer is still among those collected, so the direct call below must
        // skip it without a complaint. That call also works while the component is disabled.
        SceneObject.DestroyNow(second);
        Assert.Equal((3, 3), Move(4, first));
        owner.Get<TransferLayerPosition>()!.SetLayerPosition(owner, 9);
        Assert.Equal(9, Sent(first, "_LayerPosition").x);
        Assert.Empty(_game.Complaints);
    }

    [Fact]
    public void A_shadow_gets_a_material_of_its_own_and_its_scale()
    {
        var shadow = new SceneObject("shadow").Add<SpriteRenderer>();
        var shared = shadow.SharedMaterial;
        shadow.Transform.LocalScale = new(3, 0.5f, 1);
        shadow.Object.Add<ShadowAdjuster>();
        _game.Step();
        Assert.Equal((3, 0.5f), (Sent(shadow, "_ScaleX").x, Sent(shadow, "_ScaleY").x));
        // The scale belongs to this one shadow, so the material it shared with other sprites must
        // have been swapped for its own.
        Assert.NotEqual(shared, shadow.SharedMaterial);
    }

    [Fact]
    public void A_turning_object_keeps_its_other_angles()
    {
        var o = new SceneObject("wheel");
        o.Transform.EulerAngles = new(10, 20, 30);
        o.Add<Rotate>();
        _game.Step(5, 0.1f);
        // Half a second turns y from 20 to 70, that is 100 degrees a second. The distance allows
        // for rounding when angles are converted.
        Assert.True(Vector3.Distance(new(10, 70, 30), o.Transform.EulerAngles) < 0.01f, $"{o.Transform.EulerAngles}");
    }

    [Fact]
    public void Particles_and_other_renderers_are_sorted()
    {
        var top = new SceneObject("top");
        top.SetActive(false);
        var child = Child(top);
        child.Add<ParticleSystem>();
        var particles = child.Add<ParticleRenderer>();
        particles.SortingOrder = 7;
        // A relative depth adds 100 to the renderer's own 7. The second component is not relative
        // and puts 500 in place of the 107.
        top.Add<EffectDepth>().IsRelative = true;
        top.SetActive(true);
        Assert.Equal(107, particles.SortingOrder);
        top.Add<EffectDepth>();
        Assert.Equal(500, particles.SortingOrder);
        SortingLayers.Set(["Default", "Front"]);
        var sorter = top.Add<RendererSorter>();
        sorter.sortLayerName = "Front";
        sorter.order = 3;
        // The sorter must also reach renderers on objects that are switched off.
        particles.Object.SetActive(false);
        _game.Step();
        Assert.Equal(("Front", 3), (particles.SortingLayerName, particles.SortingOrder));
    }

    /// <summary>One second passes, and a whole burn takes two.</summary>
    [Theory]
    [InlineData(true, true, 0, 0.5f)]
    [InlineData(true, false, 0.8f, 1.01f)]
    [InlineData(false, true, 0.4f, 0.4f)]
    [InlineData(false, false, 0.4f, 0)]
    public void An_image_burns_by_itself_or_as_far_as_scripts_say(bool burn, bool manual, float before, float after)
    {
        // While burning, a second adds 0.5: from 0 to 0.5, while 0.8 would become 1.3 but stops at
        // 1.01. When not burning, manual keeps the factor that was set, and without manual it
        // falls back to 0.
        var effect = new SceneObject("card").Add<BurnEffect>();
        effect.burn = burn;
        effect.manual = manual;
        effect.dissolvefactor = before;
        _game.Step(10, 0.1f);
        Assert.Equal(after, effect.dissolvefactor, 0.001f);
    }

    [Fact]
    public void Children_without_a_texture_are_hidden()
    {
        var parent = new SceneObject("parent");
        var plain = Child(parent).Add<MeshRenderer>();
        var bare = Child(parent).Add<MeshRenderer>();
        var textured = Child(parent).Add<MeshRenderer>();
        var other = Child(parent);
        plain.SharedMaterial = Stage.Plain(Color.Red);
        bare.SharedMaterials = [];
        textured.SharedMaterial = new(Stage.Plain(Color.Red)) { MainTexture = Texture2D.White };
        // The check runs as the component is added, with no frame needed. A renderer with no
        // materials at all counts as untextured, while a child without a renderer is left alone.
        parent.Add<CheckParticlesMaintexture>();
        Assert.Equal([false, false, true, true],
            ((SceneObject[])[plain.Object, bare.Object, textured.Object, other]).Select(child => child.Active));
    }

    /// <summary>
    /// Only the low level takes anything away. By default the whole object goes and its script
    /// stays enabled; with isDisableScript the object stays and the script is disabled.
    /// </summary>
    [Theory]
    [InlineData(RenderLevel.MEDIUM, false, true, true)]
    [InlineData(RenderLevel.LOW, false, false, true)]
    [InlineData(RenderLevel.LOW, true, true, false)]
    public void Weak_devices_leave_an_object_or_its_scripts_out(RenderLevel level, bool onlyScripts, bool active, bool enabled)
    {
        UDeviceConfig.GetDefaultConfig().renderLevel = level;
        var o = new SceneObject("tree");
        o.SetActive(false);
        var script = o.Add<Rotate>();
        o.Add<SceneLodMarkerComponent>().isDisableScript = onlyScripts;
        o.SetActive(true);
        Assert.Equal((active, enabled), (o.Active, script.Enabled));
    }

    /// <summary>The first node plays clips of 0.5 and 1 seconds, the second node starts once it is over.</summary>
    [Theory]
    [InlineData(AnimationNodeStrategy._FIRST_DONE, 0, 0.5f)]
    [InlineData(AnimationNodeStrategy._LAST_DONE, 0, 1)]
    [InlineData(AnimationNodeStrategy._DELTA, 0.3f, 0.3f)]
    public void Nodes_of_clips_play_one_after_another(AnimationNodeStrategy strategy, float delta, float ends)
    {
        var root = new SceneObject("root");
        root.SetActive(false);
        var runner = root.Add<AnimationRunner>();
        var (first, pause, second) = (root.Add<AnimationNode>(), root.Add<AnimationNode>(), root.Add<AnimationNode>());
        // The middle node has no items and must pass the turn on, or the last node would never
        // start. The frame limit below ends the loop in that case.
        runner.nodes = [first, pause, second];
        first.strategy = strategy;
        first.deltaDuration = delta;
        first.items = [Item("long", 1), Item("short", 0.5f)];
        second.items = [Item("last", 1)];
        root.SetActive(true);

        var frames = 0;
        while (!second.items[0].isPlaying && frames < 100)
        {
            _game.Step();
            frames++;
        }
        // The extra 0.25 s leaves room for the frames spent on passing from node to node.
        Assert.InRange(frames * TestGame.Frame, ends, ends + 0.25f);
        Assert.Equal((first.items[1], first.items[0]), (first.GetTheShortAnimation(), first.GetTheLongAnimation()));
        Assert.Empty(_game.Complaints);

        // The items hang below the inactive root, so none of them wakes before the whole sequence
        // is in place.
        AnimationItem Item(string name, float seconds)
        {
            var item = Child(root, name).Add<AnimationItem>();
            item.clip = Clips.Moving(name, 0, 1, seconds);
            item.animationObj = item.Object;
            item.Object.Add<ClipPlayer>();
            return item;
        }
    }

    [Fact]
    public void An_item_without_a_clip_is_reported_once_and_counts_as_ended()
    {
        // The missing clip is noticed over five frames but logged once, under the object's name,
        // and the node still finishes so that it can't block a sequence.
        var o = new SceneObject("item");
        var runner = o.Add<AnimationRunner>();
        var node = o.Add<AnimationNode>();
        node.items = [o.Add<AnimationItem>()];
        runner.nodes = [node];
        _game.Step(5);
        Assert.True(node.isFinished);
        Assert.Matches("^item: ", Assert.Single(_game.Complaints));
    }

    [Fact]
    public void Templates_for_weak_devices_lose_what_has_a_lower_level()
    {
        var root = new SceneObject("root");
        var tool = root.Add<GenerateLODPrefabTool>();
        foreach (var name in (string[])["Rock_LOD_1", "Tree7", "x", "Hut0", "Plain"]) Child(root, name);
        Assert.False(tool.HasLodSet);
        tool.ReadLodByName();
        Assert.True(tool.HasLodSet);
        // The level is the number at the end of the name, limited to 2, so Tree7 gets 2. Names
        // without a number are not listed.
        Assert.Equal("Rock_LOD_1 1, Tree7 2, Hut0 0", string.Join(", ", tool.LodLevelDict.Select(pair => $"{pair.Key.Name} {pair.Value}")));
        // Objects with a level below 2 go, here Rock_LOD_1 and Hut0. Those without a level stay.
        GenerateLODPrefabTool.RemoveUnqualifiedGO(tool, 2, root);
        Assert.Equal(["Tree7", "x", "Plain"], Enumerable.Range(0, root.Transform.ChildCount).Select(i => root.Transform.GetChild(i).Name));
        // A path that climbs out of the project with ".." must be refused.
        Assert.Throws<ArgumentException>(() => GenerateLODPrefabTool.CreateFolderIfNeeded("/../../outside"));
    }

    /// <summary>
    /// The limit of 500 particles is still allowed and 501 is not. A disabled renderer or the
    /// engine's default particle material is enough for removal, whatever the count.
    /// </summary>
    [Theory]
    [InlineData(500, true, "Spark", true)]
    [InlineData(501, true, "Spark", false)]
    [InlineData(10, false, "Spark", false)]
    [InlineData(10, true, "Default-Particle 2", false)]
    public void Costly_hidden_and_unfinished_particles_are_removed(int most, bool enabled, string material, bool stays)
    {
        var system = new SceneObject("sparks").Add<ParticleSystem>();
        system.MaxCount = most;
        var renderer = system.Object.Add<ParticleRenderer>();
        renderer.Enabled = enabled;
        renderer.SharedMaterial = new(Stage.Plain(Color.Red)) { Name = material };
        KZExtraHandle.ExtraHandle(system.Object);
        // The result is read a frame later, when a removal has taken effect. Destroyed components
        // convert to false, and system and renderer must go or stay together.
        _game.Step();
        Assert.Equal((stays, stays), ((bool)system, (bool)renderer));
    }
}
