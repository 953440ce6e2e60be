/*
 * Checks the screen blur on rendered pixels and on the objects it moves. While the blur is on,
 * objects with a ScreenBlurHelper that isn't marked to be omitted stand 1000 units nearer in z,
 * and they come back when it goes off. SetBlur switches the blur through ScreenBlurContainer and
 * sets its strength, and Row renders a frame and turns its middle line into text. The later tests
 * cover global quality levels, characters and copies, particles, a change of camera, and a
 * cutscene clip that drives the blur.
 */
using System;
using System.Linq;
using Engine;
using KZ;
using Reel;
using Tests.engine.rendering;
using Xunit;

namespace Tests;

/// <summary>The camera shows white scenery on the pixels 0 to 15 and a red actor on the pixels 28 to 35. A pixel is a unit wide.</summary>
public sealed class ScreenBlurTests : RenderedGame
{
    readonly ScreenBlurHelper _scenery, _actor;

    public ScreenBlurTests() : base(64, 32)
    {
        ResourcesLoad.LoadInstantiate("BundleResources/ScenePrefab/BlurObject.prefab");
        Stage.Look(32);
        KZCameraManager.InitCamera();
        // The view is 64 units wide around 0, so pixel 0 lies at x = -32. The scenery reaches from
        // -116 to -16 and so ends with pixel 15; the actor reaches from -4 to 4 and fills pixels
        // 28 to 35.
        _scenery = Stage.Sprite(Color.White, -116, -100, 100, 200, 20).Object.Add<ScreenBlurHelper>();
        _actor = Stage.Sprite(Color.Red, -4, -4, 8, 8).Object.Add<ScreenBlurHelper>();
        _actor.isOmitBlur = true;
    }

    static Camera Render => DirectorCamera.cam!;

    /// <summary>
    /// The middle row of the screen after one more frame, with a character for each pixel: the brightness from 0 to 9, or r for the actor.
    /// </summary>
    string Row()
    {
        Game.Step();
        // Green stands for brightness, since white and its greys have equal channels. The division
        // drops the rest, so 255 gives 9 and 254 gives 8.
        return string.Concat(Screen.Capture().Skip(16 * 64).Take(64).Select(p => p is { r: > 250, g: 0 } ? "r" : $"{p.g * 9 / 255}"));
    }

    /// <summary>
    /// A blur object must already exist, also for switching off, because its strength is set
    /// afterwards. Under global level 3 none is made, so the test of the levels calls DoSetBlur
    /// itself.
    /// </summary>
    static void SetBlur(bool isOn, float spread = 0.5f)
    {
        ScreenBlurContainer.DoSetBlur(isOn);
        ScreenBlurContainer.SyncBackCamera();
        ScreenBlurContainer.getSyncBlur!.BlurSpreadSize = spread;
        ScreenBlurContainer.getSyncBlur.BlurIterations = 1;
    }

    [Theory]
    [InlineData(1)]
    [InlineData(0.5f)]
    public void Scenery_is_blurred_behind_a_sharp_actor_also_between_a_pads_bars(float height)
    {
        Render.Viewport = new(0, (1 - height) / 2, 1, height);
        // Viewport and view shrink together, so a pixel stays one unit wide. At a height of 0.5,
        // 16 units fall on 16 rows.
        Render.OrthographicSize = 16 * height;
        var sharp = Row();
        Assert.Equal(new string('9', 16) + new string('0', 12) + "rrrrrrrr" + new string('0', 28), sharp);

        SetBlur(true);
        // Switching on twice must count as once, since a single switch-off below has to bring the
        // sharp picture back.
        SetBlur(true);
        var blurred = Row();
        // Only pixels 10 to 21, six on either side of the scenery's edge, may change. Within them
        // the brightness must never rise from left to right, must take at least five values, and
        // must be about half at the edge.
        Assert.Equal(sharp[..10] + sharp[22..], blurred[..10] + blurred[22..]);
        Assert.Equal(string.Concat(blurred[10..22].OrderDescending()), blurred[10..22]);
        Assert.InRange(blurred[10..22].Distinct().Count(), 5, 10);
        Assert.InRange(blurred[15], '4', '6');

        SetBlur(false);
        Assert.Equal(sharp, Row());
        Assert.Equal(ClearFlags.Color, Render.ClearFlags);
        Assert.Empty(Game.Complaints);
    }

    [Fact]
    public void The_global_level_lowers_the_quality_or_forbids_the_blur_but_a_blur_that_is_on_still_ends()
    {
        var place = _scenery.Transform.Position;
        ScreenBlurHelper.G_snGlobalDisableBlurLevel = 3;
        // At level 3 the call has no effect: no blur object appears and the scenery stays in
        // place.
        ScreenBlurContainer.DoSetBlur(true);
        Assert.Equal((false, null, place), (ScreenBlurContainer.isBlurred, ScreenBlurContainer.getSyncBlur, _scenery.Transform.Position));

        ScreenBlurHelper.G_snGlobalDisableBlurLevel = 2;
        ScreenBlurContainer.DoSetBlur(true);
        // The second call must not move the scenery again, so the shift stays at 1000 and doesn't
        // become 2000.
        ScreenBlurContainer.DoSetBlur(true);
        var blur = ScreenBlurContainer.getSyncBlur!;
        Assert.Equal((true, 1, 3, 2f), (blur.isLowLOD, blur.BlurIterations, blur.DownSampleNum, blur.BlurSpreadSize));
        Assert.Equal(place + new Vector3(0, 0, -1000), _scenery.Transform.Position);

        // The level is raised while the blur is on. Switching off must still work, or the scenery
        // would stay displaced.
        ScreenBlurHelper.G_snGlobalDisableBlurLevel = 3;
        ScreenBlurContainer.DoSetBlur(false);
        Assert.Equal((false, place), (blur.Enabled, _scenery.Transform.Position));
    }

    [Fact]
    public void A_character_moves_only_its_model_and_a_copy_made_meanwhile_comes_back_too()
    {
        var character = new SceneObject("Character");
        var model = new SceneObject("Model").Transform;
        model.SetParent(character.Transform, false);
        model.LocalPosition = new(0, 1, 0);
        var helper = character.Add<ScreenBlurHelper>();
        helper.applyTransform = model;
        var shadow = new SceneObject("Shadow").Transform;
        helper.lastApplyTransform = shadow;
        character.Transform.Position = new(3, 0, 5);
        character.Transform.LocalScale = new(-1, 1, 1);

        SetBlur(true);
        // The character stays put while its model goes to the character's place shifted by -1000,
        // so the model's own height of 1 is gone for the time being. It has to return with the
        // blur's end.
        Assert.Equal((new(3, 0, 5), new(3, 0, -995)), (character.Transform.Position, model.Position));
        Assert.Equal(model.LocalPosition, shadow.LocalPosition);
        // The copy is made while the model is displaced, so it has to bring along what it needs to
        // find its way back.
        var copy = SceneObject.Copy(character);
        SetBlur(false);
        Assert.Equal((new(3, 1, 5), new(3, 1, 5)), (model.Position, copy.Transform.GetChild(0).Position));
        Assert.Equal(model.LocalPosition, shadow.LocalPosition);
    }

    [Fact]
    public void Live_particles_are_taken_along_and_come_back()
    {
        var sparks = _scenery.Object.Add<ParticleSystem>();
        // With no rate and no speed, the one particle of the burst stays where it is, and a change
        // in its depth can only come from the blur.
        sparks.Rate = 0;
        sparks.Speed = 0;
        sparks.Bursts = [new() { count = 1 }];
        var effect = _scenery.Object.Add<KZPrefabEffectSyncComponent>();
        effect.prefabEffects = [sparks];
        _scenery.prefabEffects = [effect];
        Game.Step();
        var depth = sparks.Particles[0].position.z;
        SetBlur(true);
        Assert.Equal(depth - 1000, sparks.Particles[0].position.z, 0.001f);
        SetBlur(false);
        Assert.Equal(depth, sparks.Particles[0].position.z, 0.001f);
    }

    [Fact]
    public void The_backdrop_is_seen_as_the_scene_is_at_present()
    {
        // A first round makes the back camera with the old view. The changes that follow show
        // whether the next round brings it up to date.
        SetBlur(true);
        SetBlur(false);
        Render.OrthographicSize = 20;
        DirectorCamera.rotation = Quaternion.Euler(0, 10, 0);
        SetBlur(true);
        var back = ScreenBlurContainer.backCamera!;
        Assert.Equal((20, Render.Transform.Rotation), (back.OrthographicSize, back.Transform.Rotation));
        Assert.True(back.Depth < Render.Depth);
    }

    [Fact]
    public void The_next_scenes_camera_is_blurred_as_well()
    {
        SetBlur(true);
        Game.Step();
        // The camera is destroyed while the blur is on. Switching off must still return the
        // scenery to its depth of 20 with no camera left.
        SceneObject.DestroyNow(DirectorCamera.current.Object);
        ScreenBlurContainer.DoSetBlur(false);
        Assert.Equal(20, _scenery.Transform.Position.z);
        SceneObject.DestroyNow(_scenery.Object);
        // The manager's instance is dropped before the new camera is made, so that InitCamera
        // starts afresh.
        KZCameraManager.DestroyInstance();
        Stage.Look(32);
        KZCameraManager.InitCamera();
        Stage.Sprite(Color.White, -116, -100, 100, 200, 20).Object.Add<ScreenBlurHelper>();
        SetBlur(true);
        Assert.InRange(Row()[15], '4', '6');
        SetBlur(false);
        Assert.Equal((ClearFlags.Color, '9'), (Render.ClearFlags, Row()[15]));
        Assert.Empty(Game.Errors);
    }

    [Fact]
    public void A_clip_blurs_for_its_time_and_lets_go_however_the_cutscene_ends()
    {
        // On and off again leaves a blur object with a spread of 1.5 and one iteration, the values
        // that the clip must put back.
        SetBlur(true, 1.5f);
        SetBlur(false, 1.5f);
        var cutscene = new SceneObject("Cutscene").Add<Cutscene>();
        cutscene.length = 10;
        var group = new SceneObject("Director");
        group.Transform.SetParent(cutscene.groupsRoot, false);
        var track = new SceneObject("Blur");
        track.Transform.SetParent(group.Add<DirectorGroup>().Transform, false);
        var clip = track.Add<DirectorActionTrack>().Object.Add<ScreenBlur>();
        clip.startTime = 1;
        clip.length = 2;
        clip.blendIn = 0.25f;
        clip.DownSample = 1;
        clip.Speed = 0.5f;
        clip.Iteration = 3;
        cutscene.Validate();

        // The clip lasts from 1 to 3, so the cutscene leaves it past its end, before its start, or
        // by being switched off. That last way comes last because the cutscene stays inactive
        // after it.
        foreach (var end in (Action[])[() => cutscene.Sample(5), () => cutscene.Sample(0.5f), () => cutscene.Object.SetActive(false)])
        {
            // This is halfway through the blend-in of 0.25, so the spread is half of the clip's
            // Speed: 0.25 of 0.5.
            cutscene.Sample(1.125f);
            var blur = ScreenBlurContainer.getSyncBlur!;
            Assert.Equal((true, 1, 0.25f, 3),
                (ScreenBlurContainer.isBlurred, blur.DownSampleNum, blur.BlurSpreadSize, blur.BlurIterations));
            end();
            Assert.Equal((false, 0, 1.5f, 1),
                (ScreenBlurContainer.isBlurred, blur.DownSampleNum, blur.BlurSpreadSize, blur.BlurIterations));
        }
    }
}
