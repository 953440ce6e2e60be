/*
 * Runs a SceneTransition on a rendered stage of 80 by 40 pixels and judges it by what can be seen
 * from outside: pixels, the order of its callbacks, the camera's culling mask and the logged
 * errors. The constructor builds the camera, the blue scene, the white character and a transition
 * with a mask of two pixels. A test then picks how the transition is driven, starts it, steps the
 * game and compares Shown, _calls and the camera name noted by Drawn. Reading Shown steps the game
 * by one frame, so it counts towards the timing of a test.
 */
using System;
using System.Linq;
using Engine;
using Engine.Scenes;
using Reel;
using Tests.engine.graphics;
using Tests.engine.rendering;
using Xunit;
using static SceneTransition;

namespace Tests;

/// <summary>A blue scene turns yellow, with a white character before it.</summary>
public sealed class SceneTransitionTests : RenderedGame
{
    /// <summary>
    /// Field initialisers run before the base constructor, so the camera and the scene sprite are
    /// made before base(80, 40) runs.
    /// </summary>
    readonly Camera _camera = Stage.Look(40);
    readonly SceneTransition _transition;
    readonly SpriteRenderer _scene = Stage.Sprite(Color.Blue, -40, -20, 80, 40, 1);
    readonly Drawn _character;
    string _calls = "";

    public SceneTransitionTests() : base(80, 40)
    {
        _character = Stage.Sprite(Color.White, -4, -4, 8, 8).Object.Add<Drawn>();
        // The tests expect the character on this layer to be drawn by a camera named PlayerCamera
        // while a transition runs, and by the scene's own camera afterwards.
        _character.Object.Layer = Layers.Find("BattleChar_Left");
        _transition = _camera.Object.Add<SceneTransition>();
        _transition.sceneTransMat = new(Resources.Load<Shader>("Looks/Transition"));
        // The mask is dark at the left, so the new scene comes from there.
        _transition.MaskTex = Pixels.Picture(2, new(50, 50, 50), new(200, 200, 200));
        _transition.Duration = 1;
        Game.Step();
    }

    /// <summary>The colours at the left, in the middle and at the right of the picture.</summary>
    string Shown
    {
        get
        {
            Game.Step();
            var picture = Screen.Capture();
            // A pixel's index is row * 80 + column, so these are columns 10, 40 and 70 of row 20.
            // The character is 8 wide around the centre and covers only the middle one.
            return ((Color32[])[picture[20 * 80 + 10], picture[20 * 80 + 40], picture[20 * 80 + 70]]).Text();
        }
    }

    /// <summary>
    /// The scene turns yellow only inside the start callback, so a yellow pixel proves that the
    /// callback has run and that the new scene is shown there.
    /// </summary>
    void Start() => _transition.StartTransition(
        () =>
        {
            _calls += "start ";
            _scene.Color = new(1, 1, 0);
        },
        () => _calls += "end ");

    [Theory]
    [InlineData(EWayToControl.SelfControl, Ease.Linear)]
    [InlineData(EWayToControl.SelfControl, Ease.OutBack)]
    [InlineData(EWayToControl.OutsideCall, Ease.Linear)]
    [InlineData(EWayToControl.OutsideCall, Ease.OutBack)]
    public void The_new_scene_takes_over_once_while_the_character_stays(EWayToControl way, Ease ease)
    {
        _transition.WayToControl = way;
        _transition.TweenEaseType = ease;
        // The second run repeats the checks on the same component, which must therefore have reset
        // itself at the end of the first.
        for (var run = 0; run < 2; run++)
        {
            _calls = "";
            _scene.Color = Color.Blue;
            var mask = _camera.CullingMask;
            Start();
            Assert.Equal("blue white blue", Shown);
            // OutBack climbs fast and passes its end value before it settles, so when driven from
            // outside its half-way picture is looked at after 4 frames instead of 14.
            Game.Step(way == EWayToControl.OutsideCall && ease == Ease.OutBack ? 4 : 14);
            Assert.Equal("255,255,0,255 white blue", Shown);
            Assert.Equal(("PlayerCamera", mask), (_character.By, _camera.CullingMask));
            Game.Step(5);
            // A start during a running transition is ignored: _calls still holds one "start end "
            // at the end.
            Start();
            Game.Step(25);
            Assert.Equal("255,255,0,255 white 255,255,0,255", Shown);
            Assert.Equal(("start end ", mask, false, 0f), (_calls, _camera.CullingMask, _transition.Enabled, _transition.Percent));
        }
        Assert.Empty(Game.Errors);
    }

    [Fact]
    public void Scripts_drive_it_by_its_percent_from_the_first_write_on()
    {
        _transition.WayToControl = EWayToControl.OutsideCall;
        // A transition without a mask uses that of its material.
        _transition.sceneTransMat!.SetTexture("_MaskTex", _transition.MaskTex);
        _transition.MaskTex = null;
        (float Percent, bool IsRunning)[] steps = [(float.NaN, false), (1.7f, false), (-0.2f, false), (0.5f, true), (float.NaN, true)];
        // NaN, 1.7 and -0.2 don't switch an idle transition on, 0.5 does, and a NaN written while
        // it runs doesn't switch it off.
        foreach (var (percent, running) in steps)
        {
            _transition.Percent = percent;
            Assert.Equal(running, _transition.Enabled);
        }
        // Writing the percent involves no start callback here, so the test changes the scene
        // itself. The mask's greys are 50 / 255 = 0.2 and 200 / 255 = 0.78, and 0.5 lies between
        // them: the left has changed over, the right has not.
        _scene.Color = new(1, 1, 0);
        Assert.Equal("255,255,0,255 white blue", Shown);
        _transition.Percent = 1;
        Assert.Equal("255,255,0,255 white 255,255,0,255", Shown);
        Assert.False(_transition.Enabled);
    }

    [Theory]
    [InlineData(EWayToControl.SelfControl)]
    [InlineData(EWayToControl.OutsideCall)]
    public void Without_a_duration_it_starts_and_finishes(EWayToControl way)
    {
        // With no time to fill, both callbacks must still come, once per run and in order, within
        // three frames.
        _transition.Duration = 0;
        _transition.WayToControl = way;
        for (var run = 0; run < 2; run++)
        {
            Start();
            Game.Step(3);
        }
        Assert.Equal(("start end start end ", false), (_calls, _transition.Enabled));
    }

    [Fact]
    public void Switched_off_half_way_it_leaves_the_camera_as_it_was()
    {
        var mask = _camera.CullingMask;
        // Destroying comes last because it removes the component. The first round also shows that
        // StartTransition works again on a component that was switched off.
        foreach (var stop in (Action[])[() => _transition.Enabled = false, () => SceneObject.DestroyNow(_transition)])
        {
            Start();
            Game.Step(10);
            Assert.Equal("PlayerCamera", _character.By);
            stop();
            Game.Step(40);
            Assert.Equal((_camera.Name, mask), (_character.By, _camera.CullingMask));
            Assert.Equal("255,255,0,255 white 255,255,0,255", Shown);
        }
        // A transition that is stopped half-way doesn't call its end function.
        Assert.Equal("start start ", _calls);
        Assert.Empty(Game.Complaints);
    }

    [Fact]
    public void Its_start_may_replace_the_camera_after_which_there_is_nothing_to_show()
    {
        var mask = _camera.CullingMask;
        _transition.StartTransition(
            () =>
            {
                _calls += "replace ";
                // The director's camera takes over in the middle of the start callback, and is
                // moved to the old camera's place so that the picture stays comparable.
                DirectorCamera.EnableWithCam(_camera);
                DirectorCamera.position = _camera.Transform.Position;
            },
            () => _calls += "end ");
        Assert.Equal("blue white blue", Shown);
        var director = DirectorCamera.cam!;
        // No children may be left under the new camera, and its culling mask must be that of the
        // old one.
        Assert.Equal(("replace end ", director.Name, mask, 0),
            (_calls, _character.By, director.CullingMask, director.Transform.ChildCount));
        // No frame passes between this call and the check, so both callbacks have run before
        // StartTransition returns.
        Start();
        Assert.Equal("replace end start end ", _calls);
        Assert.Empty(Game.Complaints);
    }

    /// <summary>
    /// If the camera goes off before a frame has passed, the first run ends before the next starts.
    /// After 5 frames the next start comes first and the old end follows.
    /// </summary>
    [Theory]
    [InlineData(0, "start end next over ")]
    [InlineData(5, "start next end over ")]
    public void Another_camera_may_take_over_at_any_time_and_each_function_is_called_once(int frames, string calls)
    {
        Start();
        Game.Step(frames);
        _camera.Object.SetActive(false);
        _camera.Object.SetActive(true);
        _transition.StartTransition(() => _calls += "next ", () => _calls += "over ");
        Game.Step(40);
        Assert.Equal(calls, _calls);
    }

    [Fact]
    public void Its_callbacks_may_fail_or_start_the_next_one()
    {
        _transition.Duration = 0.2f;
        // A failing start function must not keep the end function from being called, and a
        // transition started inside the end function must survive the exception thrown after it.
        // Each exception is logged once, hence two errors.
        _transition.StartTransition(() => throw new InvalidOperationException("at the start"), () =>
        {
            Start();
            throw new InvalidOperationException("at the end");
        });
        Game.Step(20);
        Assert.Equal(("start end ", false), (_calls, _transition.Enabled));
        Assert.Equal(2, Game.Errors.Length);
    }

    [Fact]
    public void Nothing_else_changes_in_its_first_frame()
    {
        _camera.Orthographic = false;
        _camera.FieldOfView = 90;
        _camera.Viewport = new(0.25f, 0.1f, 0.5f, 0.8f);
        _camera.Object.Add<Darker>();
        // Darker squares the colour: 0.5 becomes 0.25 when it runs once, and would become 0.0625
        // if it ran twice.
        _scene.Color = new(0, 0, 0.5f);
        Game.Step();
        var before = Screen.Capture();
        _transition.WayToControl = EWayToControl.OutsideCall;
        // Just above zero the transition already runs, but the percent is still far below the
        // mask's darkest grey of about 0.2, so the old picture must show everywhere.
        _transition.Percent = 0.001f;
        Game.Step();
        Assert.Equal(before, Screen.Capture());
        Assert.Null(_camera.TargetTexture);
    }

    [Fact]
    public void Without_a_material_it_says_so_and_stays_off()
    {
        _transition.sceneTransMat = null;
        Start();
        Game.Step(5);
        // The second start adds no second message, as Assert.Single demands below, and neither
        // start calls its functions.
        Start();
        Game.Step(40);
        Assert.Equal(("", false), (_calls, _transition.Enabled));
        Assert.Contains("a material", Assert.Single(Game.Errors));
    }

    /// <summary>Notes which camera has drawn its object last.</summary>
    sealed class Drawn : ScriptComponent, IWillDraw
    {
        [NotSaved] public string By = "";

        void IWillDraw.OnWillDraw() => By = Camera.Current!.Name;
    }

    /// <summary>An effect that comes after the transition, and would show on the scene if it ran twice. White stays white.</summary>
    sealed class Darker : ScriptComponent, IImageEffect
    {
        readonly Material _material = new(Pixels.ShaderOf(
            """
            shader "Test/Darker"
            _MainTex texture
            pass 0 { fragment { vec4 c = texture(_MainTex, uv); return c * c; } }
            """));

        public void DrawEffect(RenderTexture source, RenderTexture? destination) => Graphics.Blit(source, destination, _material, 0);
    }
}
