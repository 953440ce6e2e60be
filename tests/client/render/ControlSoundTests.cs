/*
 * Checks when a control makes its sound, how a sound key is looked up through Lua, and what stops
 * a sound. The tests act on a scene object and then call Listen, which tells how loud the Click
 * sound is heard. Where a key has to be found, the scripts are started with Table first; its
 * SDSound_Get returns a row, or nil for a key it lacks.
 */
using Engine;
using Engine.Pointers;
using Engine.UI;
using KZ;
using Xunit;
using static Tests.client.render.SoundContent;

namespace Tests.client.render;

public sealed class ControlSoundTests(SoundContent content) : SoundGame(content)
{
    const string Table = "function SDSound_Get(key) return ({ Button_Confirm = { EventName = 'Click' }, Empty = {} })[key] end";

    [Theory]
    [InlineData("Click", "click", 100)]
    [InlineData("Click", "right click", 0)]
    [InlineData("Click", "locked click", 0)]
    [InlineData("Click", "silent click", 0)]
    [InlineData("Click", "enable, disable", 0)]
    [InlineData("Enable", "click, disable", 0)]
    [InlineData("Enable", "enable", 100)]
    [InlineData("Disable", "click, disable", 100)]
    public void A_control_sounds_in_its_phase_only(string phase, string what, int heard)
    {
        Scripts.Start(Table);
        foreach (var isSimple in new[] { false, true })
        {
            var control = new SceneObject();
            var button = control.Add<Button>();
            var sound = isSimple ? control.Add<UISimplePlaySound>() : control.Add<UIPlaySound>();
            if (sound is UISimplePlaySound simple) simple.eventName = "Click";
            // Cases with "enable" begin switched off, so the component is enabled below with its
            // phase already set. "disable" does not contain "enable": in the other cases the
            // component has been on since Add, before the phase was set, which is why "click,
            // disable" gives 0 in phase Enable.
            sound.Enabled = !what.Contains("enable");
            sound.playPhase = System.Enum.Parse<UIPlaySound.PlaySoundPhase>(phase);
            button.Interactable = !what.Contains("locked");
            if (what.Contains("silent")) Utils.SetPrefString("SoundIsOn", "false");

            sound.Enabled = true;
            var pointer = new PointerData { Button = what.Contains("right") ? KeyCode.MouseRight : KeyCode.MouseLeft };
            if (what.Contains("click")) EventSystem.Send(control, TriggerKind.PointerClick, pointer);
            if (what.Contains("disable")) control.SetActive(false);
            Assert.Equal([heard], Listen(Click));
            Game.Step(2, 0.2f);
        }
    }

    [Theory]
    [InlineData(null, "Button_Confirm", null)]
    [InlineData("", "Button_Confirm", "no function SDSound_Get")]
    [InlineData(Table, "Unknown", "no row")]
    [InlineData(Table, "Empty", "no EventName")]
    public void A_key_that_cant_be_looked_up_is_silent_and_logged_once(string? script, string key, string? reason)
    {
        if (script is not null) Scripts.Start(script);
        Game.Log.Clear();
        var sound = new SceneObject().Add<UIPlaySound>();
        sound.soundKey = key;
        sound.PlaySound();
        sound.PlaySound();
        Assert.Equal([0], Listen(Click));
        // With no scripts started there is no entry at all; in the other cases two plays leave one
        // entry.
        if (reason is null) Assert.Empty(Game.Log);
        else Assert.Matches($"{key}.*{reason}", Assert.Single(Game.Log).Text);
    }

    [Fact]
    public void A_view_that_is_destroyed_stops_the_sounds_of_its_own_object()
    {
        Scripts.Start(Table);
        var view = new SceneObject();
        view.Add<UIStopSound>().soundKeys = ["Unknown", "Button_Confirm"];
        WwiseHelper.SetSoundVolume(30, view);
        WwiseHelper.Play("Click", view, null);
        WwiseHelper.Play("Click", WwiseHelper.GetWwiseGlabal(), null);
        // The view's 30 and the global object's 100 add up. Destroying the view takes off only its
        // own 30, even though an unknown key stands before the right one.
        Assert.Equal([130], Listen(Click));
        SceneObject.DestroyNow(view);
        Assert.Equal([100], Listen(Click));
    }
}
