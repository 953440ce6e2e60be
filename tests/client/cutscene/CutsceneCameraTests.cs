/*
 * Samples or plays a cutscene with one camera track and checks what reaches the screen and the
 * static DirectorCamera, DirectorGUI and CameraTrack. The constructor paints three coloured
 * squares 100 units apart, one before each camera, so a colour or an x position tells which camera
 * is in charge. The tests then set blends, resets or damping, move the time with Sample, Play or
 * Rewind, and read the result through At, Picture or the director's position. xUnit builds and
 * disposes an instance for each test case, so the shots start from the same settings.
 */
using System;
using System.Collections.Generic;
using Engine;
using Reel;
using Reel.ActionClips;
using Tests.engine.rendering;
using Xunit;

namespace Tests.client.cutscene;

/// <summary>The game camera sees green, the first shot red and the second one blue.</summary>
public sealed class CutsceneCameraTests : IDisposable
{
    readonly Stage _stage = new(2, 2);
    readonly Cutscene _cutscene = new SceneObject("cutscene").Add<Cutscene>();
    readonly CameraTrack _track;
    readonly CameraShot _first, _second;

    public CutsceneCameraTests()
    {
        // The squares are 20 wide and centred on 0, 100 and 200. A camera of orthographic size 1
        // sees far less than one square, so two colours mix only when the cutscene blends them.
        Paint(Color.Green, 0);
        Paint(Color.Red, 100);
        Paint(Color.Blue, 200);
        _cutscene.length = 6;
        var director = ClipStage.Below(_cutscene.groupsRoot, "Director").Add<DirectorGroup>();
        _track = ClipStage.Below(director.Transform, "Camera").Add<CameraTrack>();
        // The first shot runs from 1 to 3 and the second from 3 to 5 in a cutscene of 6, which
        // leaves the game camera some time before and after them.
        _first = AddShot(100, 1, 2);
        _second = AddShot(200, 3, 2);
        // Drops the director's offset when the shot is entered, so the shot's own position becomes
        // the director's. With false the two add up.
        _first.ResetCameraPositionOnEnter = true;
        _cutscene.Validate();
        _track.startTime = 1;
    }

    Color32 Picture => _stage.Frame()[0];

    static void Paint(Color32 color, float x) => Stage.Sprite(color, x - 10, -10, 20, 20);

    /// <summary>
    /// The camera hangs below the cutscene and is destroyed with it, while the shot clip sits on
    /// the track's own object.
    /// </summary>
    CameraShot AddShot(float x, float start, float length)
    {
        var camera = ClipStage.Below(_cutscene.Transform, "Shot", new(x, 0, -10)).Add<Camera>();
        camera.Orthographic = true;
        camera.OrthographicSize = 1;
        var shot = _track.Object.Add<CameraShot>();
        shot.targetShot = camera.Object.Add<ShotCamera>();
        shot.startTime = start;
        shot.length = length;
        return shot;
    }

    /// <summary>The red, green and blue of the screen at that time, each from 0 to 10.</summary>
    string At(float time)
    {
        // Sample has to come first, because Picture shows whatever the last sample left behind.
        _cutscene.Sample(time);
        var p = Picture;
        return $"{Tenth(p.r)} {Tenth(p.g)} {Tenth(p.b)}";

        // 255 gives 10, and a half-blended 128 gives 5.02, rounded to 5, so small differences in
        // drawing don't matter.
        static int Tenth(byte part) => (int)MathF.Round(part / 25.5f);
    }

    [Fact]
    public void Shots_fade_and_dissolve_and_the_game_camera_comes_back()
    {
        _first.blendInEffect = CameraShot.BlendInEffectType.FadeIn;
        _first.blendIn = 1;
        _first.blendOutEffect = CameraShot.BlendOutEffectType.FadeOut;
        _first.blendOut = 0.5f;
        _second.blendInEffect = CameraShot.BlendInEffectType.CrossDissolve;
        _second.blendIn = 1;
        _second.blendOutEffect = CameraShot.BlendOutEffectType.FadeOut;
        _second.blendOut = 0.5f;
        // The fade-in covers 1 to 2, the dissolve 3 to 4 and the last fade-out 4.5 to 5. So 1.5 is
        // half red, 3.5 half red and half blue, and 4.75 half blue. At 2.5 the first fade-out is
        // only about to begin.
        Assert.Equal("0 10 0", At(0.5f));
        Assert.Equal("0 0 0", At(1));
        Assert.Equal("5 0 0", At(1.5f));
        Assert.Equal("10 0 0", At(2.5f));
        Assert.Equal("5 0 5", At(3.5f));
        Assert.Equal("0 0 10", At(4.2f));
        Assert.Equal("0 0 5", At(4.75f));
        // Going back in time has to give the same picture as going forwards, down to the game
        // camera at 0.
        Assert.Equal("10 0 0", At(2.5f));
        Assert.Equal("0 10 0", At(0));
        Assert.Empty(_stage.Game.Complaints);
    }

    [Fact]
    public void The_first_shot_has_nothing_to_dissolve_from()
    {
        _first.blendInEffect = CameraShot.BlendInEffectType.CrossDissolve;
        _first.blendIn = 1;
        _cutscene.Sample(1.5f);
        // 1.5 lies in the middle of the blend, but no earlier shot can supply the old picture.
        Assert.Null(DirectorGUI.dissolver);
    }

    [Fact]
    public void A_zoom_that_ends_a_rounding_error_after_the_cutscene_is_still_seen()
    {
        _second.length = 3;
        var group = ClipStage.Below(_cutscene.groupsRoot, "shot").Add<ActorGroup>();
        group.actor = _second.actor;
        var zoom = ClipStage.Below(group.Transform, "Zoom").Add<ActorActionTrack>().Object.Add<CFovOrSize>();
        zoom.curve = Curve.Linear(0, 0, 1, 1);
        zoom.fovSize = 3;
        zoom.startTime = 5;
        // This is the next float above 6. A sample at 6 falls just short of the zoom's end, and
        // the view must have the full 3 all the same.
        zoom.endTime = MathF.BitIncrement(_cutscene.length);
        _cutscene.Validate();
        _cutscene.Sample(5.9f);
        _cutscene.Sample(6);
        Assert.Equal(3, DirectorCamera.fieldOfView);
    }

    [Theory]
    [InlineData("switched off")]
    [InlineData("destroyed")]
    [InlineData("started anew")]
    public void A_broken_off_cutscene_leaves_neither_its_overlay_nor_its_camera(string what)
    {
        _second.blendInEffect = CameraShot.BlendInEffectType.CrossDissolve;
        _second.blendIn = 1;
        _second.steadyCamEffect = 1;
        _second.blendOutEffect = CameraShot.BlendOutEffectType.FadeOut;
        _second.blendOut = 1.5f;
        _cutscene.Play(3);
        // The dissolve runs from 3 to 4 and the fade-out from 3.5 to 5. The 25 frames have to end
        // between 3.5 and 4, or one of the two overlays isn't up when the play is broken off.
        _stage.Game.Step(25);
        Assert.NotEqual(Color.Clear, DirectorGUI.fadeColor);
        Assert.NotNull(DirectorGUI.dissolver);
        Assert.Equal(1, DirectorGUI.letterboxCompletion);
        if (what == "switched off") _cutscene.Object.SetActive(false);
        if (what == "destroyed") SceneObject.DestroyNow(_cutscene.Object);
        if (what == "started anew") _cutscene.RewindNoUndo();
        Assert.Equal(new Color32(0, 255, 0), Picture);
        Assert.Null(DirectorGUI.dissolver);
        Assert.Equal(0, DirectorGUI.letterboxCompletion);
        Assert.Null(CameraTrack.activeCameraTrack);
        Assert.Equal(Vector3.Zero, DirectorCamera.cam!.Transform.LocalPosition);
        Assert.Empty(_stage.Game.Complaints);
    }

    [Fact]
    public void In_a_battle_a_broken_off_cutscene_puts_the_camera_back()
    {
        // The director takes over the game's own camera, so the cutscene moves that one and has to
        // return it to its place and its field of view of 1.
        DirectorCamera.EnableWithCam(_stage.Camera);
        DirectorCamera.position = new(3, 0, -10);
        _cutscene.Sample(2);
        Assert.NotEqual(3, DirectorCamera.position.x);
        _cutscene.Object.SetActive(false);
        Assert.Equal((new(3, 0, -10), 1), (DirectorCamera.position, DirectorCamera.fieldOfView));
        Assert.Equal(DirectorCamera.cam, Camera.Main);
    }

    [Fact]
    public void Shots_count_from_where_the_director_stands_and_looks_unless_the_first_one_resets_that()
    {
        DirectorCamera.EnableWithCam(_stage.Camera);
        DirectorCamera.position = new(3, 0, -10);
        DirectorCamera.rotation = Quaternion.Euler(0, 90, 0);
        _first.ResetCameraPositionOnEnter = false;
        _cutscene.Sample(2);
        // The director's place and the shot's add up part by part: 3 + 100 = 103 and -10 - 10 =
        // -20. The quarter turn isn't applied to the shot's position.
        Assert.Equal((new(103, 0, -20), Quaternion.Euler(0, 90, 0)), (DirectorCamera.position, DirectorCamera.rotation));
        _cutscene.Rewind();
        _first.ResetCameraRotateOnEnter = true;
        _cutscene.Sample(2);
        Assert.Equal(Quaternion.Identity, DirectorCamera.rotation);
    }

    [Fact]
    public void In_a_battle_a_rewound_cutscene_shows_its_first_shot_from_the_same_place()
    {
        DirectorCamera.EnableWithCam(_stage.Camera);
        _cutscene.Sample(2);
        var place = DirectorCamera.position;
        _cutscene.SkipAll();
        _cutscene.Rewind();
        // No sample follows the rewind, so the rewind itself must leave the camera where the first
        // shot had it at 2.
        Assert.Equal(place, DirectorCamera.position);
    }

    [Fact]
    public void Curves_move_the_shot_camera_and_a_shot_may_leave_the_camera_where_it_is()
    {
        // The position curve is read in the clip's own time: at 2 the shot has run for 1 second
        // and is halfway from 100 to 104. The constant 500 is held to 170.
        _first.animationData.animatedParameters =
        [
            new() { parameterName = "position", x = Curve.Linear(0, 100, 2, 104) },
            new() { parameterName = "fieldOfView", x = Curve.Constant(500) },
        ];
        _second.RemainOffsetOnExit = true;
        _cutscene.Sample(2);
        Assert.Equal((new(102, 0, -10), 170), (DirectorCamera.position, DirectorCamera.fieldOfView));
        _cutscene.Sample(6);
        Assert.False(DirectorCamera.isEnabled);

        // The second shot has left its place, (200, 0, -10), behind as an offset. Showing it again
        // adds its position to that: 200 + 200 = 400 and -10 - 10 = -20.
        DirectorCamera.Update(null, _second.targetShot, EaseType.Linear, 1);
        Assert.Equal(new(400, 0, -20), DirectorCamera.position);
    }

    [Fact]
    public void The_view_eases_from_the_game_camera_and_from_shot_to_shot()
    {
        _track.interpolation = EaseType.Linear;
        // The track still blends in while its first shot runs.
        _track.blendIn = 0.5f;
        _first.startTime = 1.5f;
        _first.length = 1.5f;
        _track.blendOut = 0.5f;
        _second.blendInEffect = CameraShot.BlendInEffectType.EaseIn;
        _second.blendIn = 1;
        // At 1.25 the view is a quarter of the way from 0 to 100, which fits a blend from the
        // track's start at 1 to half a second into the first shot, at 2. At 3.5 it is halfway from
        // 100 to 200, and at 5.25 halfway back from 200 to 0.
        float[] places = [.. Array.ConvertAll([1.25f, 2, 2.9f, 3.5f, 4.5f, 5.25f], time =>
        {
            _cutscene.Sample(time);
            return DirectorCamera.position.x;
        })];
        Assert.Equal([25, 100, 100, 150, 200, 100], places);
    }

    [Fact]
    public void A_track_may_end_on_another_camera_and_gives_the_first_one_back_when_it_is_undone_or_broken_off()
    {
        var other = ClipStage.Below(_cutscene.Transform, "Other", new(200, 0, -10)).Add<Camera>();
        other.Orthographic = true;
        other.OrthographicSize = 1;
        _track.exitCameraOverride = other;
        // Blue at 6 comes from the other camera, as the second shot is over by then. Sampling 0
        // undoes the exit of the track.
        Assert.Equal("10 0 0", At(2));
        Assert.Equal("0 0 10", At(6));
        Assert.Equal("0 10 0", At(0));

        Assert.Equal("10 0 0", At(2));
        // The other camera hangs below the cutscene and is destroyed along with it, so only the
        // game camera can supply this picture.
        SceneObject.DestroyNow(_cutscene.Object);
        Assert.Equal(new Color32(0, 255, 0), Picture);
    }

    [Fact]
    public void Damping_covers_a_share_of_the_way_and_never_overshoots()
    {
        var cuts = new List<IDirectableCamera>();
        DirectorCamera.OnCut += cuts.Add;
        DirectorCamera.Enable();
        DirectorCamera.ResetCamTransformPosition();
        var shot = _first.targetShot!;
        DirectorCamera.Update(shot, _second.targetShot, EaseType.Linear, 0.5f);
        Assert.Equal(150, DirectorCamera.position.x);

        _stage.Game.Step(seconds: 0.1f);
        // An update with a new target cuts to it in spite of the damping, so the camera stands at
        // 100 when the target moves to 200.
        DirectorCamera.Update(null, shot, EaseType.Linear, 1, 1.5f);
        shot.position = new(200, 0, -10);
        DirectorCamera.Update(null, shot, EaseType.Linear, 1, 1.5f);
        // A frame of 0.1 s with a damping of 1.5 covers a fifth of the 100 units, which gives 120.
        // With 0.01 the whole rest is covered and no more.
        Assert.Equal(120, DirectorCamera.position.x, 0.01f);
        DirectorCamera.Update(null, shot, EaseType.Linear, 1, 0.01f);
        Assert.Equal(200, DirectorCamera.position.x);
        // Disable makes the director forget its last shot, so the same one counts as a cut again.
        // The five updates give three cuts, because two of them repeat the target before them.
        DirectorCamera.Disable();
        DirectorCamera.Enable();
        DirectorCamera.Update(null, shot, EaseType.Linear, 1);
        Assert.Equal([_second.targetShot!, shot, shot], cuts);
    }

    [Fact]
    public void A_shot_camera_follows_its_target_along_a_rail_and_looks_at_another()
    {
        var hero = new SceneObject("hero").Transform;
        var controller = _first.targetShot!.dynamicController;
        controller.follow = controller.lookAt = hero;
        controller.onRail = true;
        controller.railStart = new(90, 0, -10);
        controller.railEnd = new(110, 0, -10);
        // The closest point of the rail is at the hero's x, 104. His height of 50 and his depth
        // don't move the camera off the rail.
        hero.Position = new(104, 50, 0);
        _cutscene.Sample(1.5f);
        Assert.Equal(new(104, 0, -10), DirectorCamera.position);
        // Far beyond the rail the camera stays at its end, 110. The hero is then straight to the
        // right, so the camera must face along x.
        hero.Position = new(500, 0, -10);
        _stage.Game.Step();
        _cutscene.Sample(1.6f);
        Assert.Equal(new(110, 0, -10), DirectorCamera.position);
        Assert.Equal(0, Vector3.Angle(Vector3.Right, DirectorCamera.rotation * Vector3.Forward), 0.01f);
    }

    public void Dispose() => _stage.Dispose();
}
