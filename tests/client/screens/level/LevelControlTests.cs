/*
 * Drives the controls over a level with a finger and checks what reaches the hero, as well as the
 * tips, hints, title, portrait and step sounds. The constructor creates the hero, pushes the
 * screen and then records the adaptor's start and stop events in _told, which the tests read
 * mostly by its last entry. Time passes through Step, which ticks the UI manager and then the
 * game. The finger is given this class as its stepper, so its frames go the same way.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.UI;
using KZ;
using Xunit;

namespace Tests;

/// <summary>The screen over a level, with a hero but without the level.</summary>
public sealed class LevelControlTests : LevelViewGame, IFrameStepper
{
    readonly KZCharacterHero _hero;
    readonly UILevelControl _hud;

    /// <summary>What the hero has been told: the steps' direction, and 0 for a stop.</summary>
    readonly List<float> _told = [];

    public LevelControlTests(SamplePackage sample) : base(sample)
    {
        KZEntityMgr.getInstance.OnChangeEntityRoot(new());
        _hero = (KZCharacterHero)KZEntityFactory.getInstance.CreateMainHeroByConf()!;
        _hud = (UILevelControl)UIManager.PushUI(UITypes._UI_JOY_CONTROL, isDirect: true)!;
        KZCtrlAdaptor.getInstance.onStartMoveAction += direction => _told.Add(direction.x);
        KZCtrlAdaptor.getInstance.onStopMoveAction += () => _told.Add(0);
        Step();
    }

    /// <summary>
    /// The hero runs at 1.5 when the drag is longer than 150, to either side; exactly 150 is still
    /// a walk.
    /// </summary>
    [Theory]
    [InlineData(150, 1)]
    [InlineData(151, 1.5f)]
    [InlineData(-151, 1.5f)]
    public void A_drag_walks_to_its_side_and_runs_when_it_is_long(float distance, float speed)
    {
        var finger = new Finger(this);
        var start = new Vector2(640, 300);
        finger.Press(start);
        finger.Move(start + new Vector2(distance, 0));
        Step();
        Assert.Equal((distance > 0 ? 1 : -1, speed), (_told[^1], _hud.moveSpeed));
        // The arrow is mirrored by its x scale, which equals the direction: 1 for right and -1 for
        // left.
        Assert.Equal((true, _told[^1]), (_hud.guideArrow.Active, _hud.guideArrow.Transform.LocalScale.x));
        finger.Release();
        Step();
        Assert.Equal((0, false), (_told[^1], _hud.guideArrow.Active));
    }

    [Fact]
    public void A_held_button_walks_until_it_is_released_or_the_screen_is_hidden()
    {
        var finger = new Finger(this);
        finger.Press("Left");
        Step();
        Assert.Equal(-1, _told[^1]);
        finger.Release();
        Step();
        Assert.Equal(0, _told[^1]);

        finger.Press("Right");
        Step();
        Assert.Equal(1, _told[^1]);
        _hud.Object.SetActive(false);
        // There is no Step in between: hiding the screen has to stop the hero at once, or he would
        // walk on with nobody steering.
        Assert.Equal(0, _told[^1]);
        _told.Clear();
        _hud.Object.SetActive(true);
        Step();
        // The finger hasn't been released, but a press from before the screen was hidden mustn't
        // start the hero again.
        Assert.Empty(_told);
    }

    [Fact]
    public void The_button_to_act_answers_where_nothing_waits_for_it()
    {
        Assert.False(_hud.actTip!.Active);
        Tap("Act");
        Assert.True(_hud.actTip.Active);
    }

    [Fact]
    public void A_closed_direction_gives_a_tip_once_a_press_and_no_arrow()
    {
        // With OneWay the left is closed and the right stays open, as the drag at the end shows.
        KZCtrlAdaptor.getInstance.heroMoveType = MoveType.OneWay;
        var finger = new Finger(this);
        // The second round shows that a new press gives the tip again, even after the screen was
        // hidden and shown during the first.
        for (int press = 0; press < 2; press++)
        {
            finger.Press("Left");
            Step();
            Assert.Equal((true, false), (_hud.wayTip!.Active, _hud.guideArrow.Active));
            _hud.Object.SetActive(false);
            _hud.Object.SetActive(true);
            finger.Release();
            Step();
            Assert.False(_hud.wayTip.Active);
        }
        finger.Press(new Vector2(640, 300));
        finger.Move(new Vector2(600, 300));
        Step();
        Assert.True(_hud.wayTip!.Active);
        // The tip is put away by hand, so that it would be noticed if moving on from 40 to 50 to
        // the left, within the same press, brought it back.
        _hud.wayTip.SetActive(false);
        finger.Move(new Vector2(590, 300));
        Step();
        Assert.False(_hud.wayTip.Active);
        // Neither the presses nor the drag to the closed side have told the hero anything, not
        // even to stop.
        Assert.Empty(_told);

        finger.Move(new Vector2(700, 300));
        Step();
        Assert.Equal((1, true), (_told[^1], _hud.guideArrow.Active));
        // Turning from the open side to the closed one stops the hero, who was walking, instead of
        // letting him go on to the right.
        finger.Move(new Vector2(600, 300));
        Step();
        Assert.Equal((0, false), (_told[^1], _hud.guideArrow.Active));
    }

    [Fact]
    public void Two_taps_in_one_frame_open_the_choice_of_walking_once()
    {
        TapTwiceInOneFrame("MoveType");
        Step();
        Assert.Single(SceneObject.FindAll<UILevelMoveSelect>());
    }

    /// <summary>As when a fight begins while they are open.</summary>
    [Fact]
    public void Screens_on_a_hidden_canvas_can_be_opened_once_more()
    {
        // The second round matters most: the sheet and the alert of the first are still on the
        // canvas that was switched away, and mustn't count as open.
        for (int canvas = 0; canvas < 2; canvas++)
        {
            UIManager.getInstance.SwitchCanvas(UIManager.getInstance.CreateCanvas("Battle")!);
            for (int tap = 0; tap < 2; tap++)
            {
                UIManager.OpenSingle(UITypes._UI_LEVEL_CHARACTER);
                UIAlert.ShowSingle("Not now", UIAlert.AlertType.OneButton);
            }
            // One sheet and one alert, although each was asked for twice.
            Assert.Equal(2, UIManager.getInstance.RootCanvas!.Transform.ChildCount);
        }
    }

    /// <summary>There is a step every 0.42 s. Each sound event that is posted gets the next number.</summary>
    [Fact]
    public void Steps_are_heard_at_their_pace()
    {
        WwiseSoundFilePackageMgr.ReloadFilePackages();
        WwiseHelper.LoadBank("Level", async: false);
        uint first = WwiseHelper.Play("Hero_Steps", _hero.Object, null);
        new Finger(this).Press("Right");
        for (int i = 0; i < 30; i++) Step();
        // The numbers between the two calls, first + 1 and first + 2, belong to the two steps
        // heard during the 30 frames.
        Assert.Equal(first + 3, WwiseHelper.Play("Hero_Steps", _hero.Object, null));
    }

    [Fact]
    public void The_title_follows_the_hero()
    {
        foreach (var floor in (int[])[1, 2])
        {
            _hero.curFloor = floor;
            // The floor is changed without an event, so the title has to pick it up within one
            // frame.
            Step();
            Assert.Equal($"Stretch {floor} of 3", _hud.levelNameText.Text);
        }
    }

    [Fact]
    public void The_portraits_model_is_hidden_and_destroyed_with_the_screen()
    {
        // Model and picture are fetched while the screen is shown, and kept to be tested after it
        // has been destroyed.
        var model = SceneObject.Find("WrenPortrait")!;
        var picture = SceneObject.Find("Portrait/Round/Picture")!.Get<RawImage>()!.Texture!;
        Assert.Equal(picture, model.GetBelow<Camera>()!.TargetTexture);
        _hud.Object.SetActive(false);
        Assert.False(model.Active);
        SceneObject.Destroy(_hud.Object);
        Game.Step();
        // An engine object converts to false once it's destroyed, so this fails if either of the
        // two is left. The Step before it lets the destruction take place.
        Assert.False(model || picture);
    }

    [Fact]
    public void Every_hint_stays_for_its_time_and_then_they_begin_anew()
    {
        SDDynamicText[] rows = [.. SDDynamicText.GetIntEleMap()!.Values.Cast<SDDynamicText>()];
        // Empty parts between the bars are dropped, so this row has to appear as two lines, "One
        // line" and "and another".
        rows[1].DynamicText = "|One line||and another|";
        // The first row is appended to check that the hints begin anew after the last.
        foreach (var row in rows.Append(rows[0]))
        {
            Assert.Equal(row.DynamicText.Split('|', StringSplitOptions.RemoveEmptyEntries), _hud.dynamicText.Text.TrimEnd('\n').Split('\n'));
            var text = _hud.dynamicText.Text;
            var seconds = 0f;
            // Counts frames until the text changes, so neighbouring rows need different texts. A
            // hint may stay up to a second longer than its StayTime, but not shorter.
            for (; _hud.dynamicText.Text == text; seconds += TestGame.Frame) Step();
            Assert.InRange(seconds, row.StayTime, row.StayTime + 1);
        }
    }

    void IFrameStepper.Step() => Step();

    void Step()
    {
        // The UI manager isn't ticked by Game.Step, so both are advanced here, by the same frame
        // time.
        UIManager.getInstance.TickUIMgr(TestGame.Frame);
        Game.Step();
    }
}
