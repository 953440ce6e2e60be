/*
 * Checks clips that zoom a camera or move it along an animated rig. The constructor makes a main
 * camera and hands it to DirectorCamera, whose view the zooms start from. The tests add the clips,
 * sample before, within and after them, and compare the views or the place of the body. Going back
 * before the start has to undo what a clip did, so that a second pass gives the same result.
 */
using System;
using Engine;
using KZ;
using Reel;
using Reel.ActionClips;
using Xunit;

namespace Tests.client.cutscene;

public sealed class CameraClipTests : IDisposable
{
    readonly ClipStage _stage = new();
    readonly Camera _render;

    public CameraClipTests()
    {
        _render = new SceneObject("Main") { Tag = Camera.MainTag }.Add<Camera>();
        // The zooms start from this view: from 60 to 30, the middle is 45.
        _render.FieldOfView = 60;
        DirectorCamera.EnableWithCam(_render);
        _render = DirectorCamera.cam!;
    }

    public void Dispose() => _stage.Dispose();

    /// <summary>
    /// Runs from 0 to 1 over one second, while the zoom clips last two. The curve is stretched over
    /// the clip, so the sample at 1 is halfway.
    /// </summary>
    static Curve Ramp => Curve.Linear(0, 0, 1, 1);

    /// <summary>
    /// Read from the shot, the zoom starts at 20 and not at 60, so the middle on the way to 30 is
    /// 25. A size of 0 ends at 0.1, as the view is kept above zero. The backdrop starts from 60 in
    /// each case.
    /// </summary>
    [Theory]
    [InlineData(false, 30, 45, 30)]
    [InlineData(true, 30, 25, 30)]
    [InlineData(false, 0, 30, 0.1f)]
    public void A_zoom_goes_from_the_present_view_to_the_size_and_back_when_it_is_undone(bool fromShot, float size, float middle, float end)
    {
        var shot = _stage.Actor.Add<Camera>();
        shot.FieldOfView = 20;
        _stage.Actor.Add<ShotCamera>();
        _stage.Add<CFovOrSize>(clip =>
        {
            clip.length = 2;
            clip.curve = Ramp;
            clip.fovSize = size;
            clip.isReadFromShotCameraFov = fromShot;
        });
        _stage.Add<CBackFovOrSize>(clip =>
        {
            clip.length = 2;
            clip.curve = Ramp;
            clip.fovSize = size;
        });

        // The backdrop may appear only during its zoom.
        _stage.At(0.5f);
        ScreenBlurContainer.DoSetBlur(true);
        var back = ScreenBlurContainer.backCamera!;
        _stage.At(1);
        Assert.Equal((middle, 30 + size / 2), (shot.FieldOfView, back.FieldOfView));
        _stage.At(3);
        Assert.Equal((end, end), (shot.FieldOfView, back.FieldOfView));
        _stage.At(-0.5f);
        Assert.Equal((fromShot ? 20 : 60, 60), (shot.FieldOfView, back.FieldOfView));
    }

    [Fact]
    public void On_a_pad_a_zoom_shows_more_and_no_less_the_second_time()
    {
        KZScreenAdapter.isPad = true;
        _stage.Actor.Add<Camera>().Orthographic = true;
        var shot = _stage.Actor.Add<ShotCamera>();
        _stage.Add<CFovOrSize>(clip => clip.fovSize = 4.2f);
        for (var pass = 0; pass < 2; pass++)
        {
            _stage.At(2);
            // The size is divided by the pad's scale. The second pass must give the same number
            // and not divide the already divided size again.
            Assert.Equal(4.2f / KZScreenAdapter.GetRealScreenAspectScale(), shot.fieldOfView, 0.0001f);
            _stage.At(-0.5f);
        }

        // A zoom that is skipped, because the section begins after it, sets the size that its clip names.
        _stage.AddSections(new Section("late", 5));
        _stage.Cutscene.PlaySection("late");
        _stage.Game.Step();
        Assert.Equal(4.2f, shot.fieldOfView);
    }

    [Fact]
    public void A_camera_follows_its_rig_at_the_clips_speed_and_an_undone_or_destroyed_clip_leaves_no_rig()
    {
        var rig = new SceneObject("Rig");
        var node = ClipStage.Below(rig.Transform, "Node", new(0, 1, 0));
        var context = rig.Add<CameraAnimatorContext>();
        context.CameraAttach = node;
        context.CameraTargetAttach = ClipStage.Below(rig.Transform, "Target", new(0, 1, 10));
        context.CameraAnimator = rig.Add<Animator>();
        // The node moves 6 units in 3 seconds. The clip below lasts 1.5 seconds, so the rig has to
        // run at double speed, 4 units a second.
        context.CameraAnimClip = new()
        {
            Tracks = [new() { path = "Node", member = "position", x = Curve.Linear(0, 0, 3, 6), y = Curve.Linear(0, 1, 3, 1) }],
        };
        context.CameraAnimStateName = "Move";
        context.CameraAnimator.Controller =
            new() { layers = [new() { states = [new() { name = "Move", clip = context.CameraAnimClip }] }] };

        _stage.Body.LocalPosition = new(1, 0, 0);
        _stage.Add<CameraAnimator>(clip =>
        {
            clip.targetPrefab = rig.Transform;
            clip.length = 1.5f;
            clip.initPos = new(0, 0, -5);
        });
        _stage.At(0.1f);
        // The node hasn't moved yet, so the body has its own (1, 0, 0) plus the clip's initPos.
        // The node's height of 1 isn't added, since only its movement counts.
        Assert.Equal(new(1, 0, -5), _stage.Body.LocalPosition);
        // The rig's animator runs with the game's steps, not with the samples, so these steps have
        // to carry it on. Half a second at 4 units a second brings x from 1 to about 3. The target
        // stays ahead, so the body turns a little to the left.
        _stage.Game.Step(16);
        _stage.At(0.6f);
        Assert.InRange(_stage.Body.LocalPosition.x, 2.9f, 3.2f);
        Assert.InRange(_stage.Body.LocalEulerAngles.y, 340, 355);

        _stage.At(-0.5f);
        Assert.Equal((new(1, 0, 0), Vector3.Zero), (_stage.Body.LocalPosition, _stage.Body.LocalEulerAngles));
        _stage.Game.Step();
        _stage.At(0.5f);
        // The template and one copy: the copy of the first pass must be gone, or there would be
        // three. After the cutscene is destroyed only the template is left.
        Assert.Equal(2, SceneObject.FindAll<CameraAnimatorContext>().Length);
        SceneObject.DestroyNow(_stage.Cutscene.Object);
        _stage.Game.Step();
        Assert.Single(SceneObject.FindAll<CameraAnimatorContext>());
    }
}
