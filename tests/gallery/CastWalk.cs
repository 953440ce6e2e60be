/*
 * Plays through the scene "gallery/cast" in one game that lives as long as the object, tapping
 * controls and checking labels, states, positions and the drawn picture. ThroughAllTabs goes from
 * tab to tab, and what one page leaves behind is part of the test of the next. Tap and Pass move
 * the game's time on in steps of 0.1 seconds, so the expected values depend on the number and
 * order of the taps. PixelsOf judges what is visible by comparing two captures, for which the game
 * has to draw off-screen.
 */
using System;
using System.Linq;
using Engine;
using Engine.UI;
using KZ;
using Xunit;

namespace Tests.gallery;

/// <summary>A run of the scene "gallery/cast", operated with a finger.</summary>
sealed class CastWalk : IDisposable
{
    const int Width = 480, Height = 270;

    readonly TestGame _game;
    readonly Finger _finger;

    public CastWalk(SamplePackage sample)
    {
        _game = new(o => o with
        {
            Package = sample.File,
            Scene = "gallery/cast",
            Display = Display.OffScreen,
            Width = Width,
            Height = Height,
            Debug = true,
        });
        _finger = new(_game);
        _game.Step(3);
    }

    /// <summary>
    /// The order counts: Cast taps no tab and so needs the page shown at the start, and Walk leaves
    /// an event running for Sound to interrupt. The one complaint allowed at the end comes from the
    /// missing film in Sound, and no entity may outlive its page.
    /// </summary>
    public void ThroughAllTabs()
    {
        Cast();
        Portraits();
        States();
        Effects();
        Walk();
        Sound();
        Assert.Contains("Missing.mp4", Assert.Single(_game.Complaints));
        Assert.Equal(0, KZEntityMgr.getInstance.Count);
    }

    /// <summary>Taps the controls, and fails for one that is covered or off the screen.</summary>
    public void Tap(params string[] controls)
    {
        foreach (string control in controls)
        {
            Assert.True(Finger.Reach(control) is not null, $"{control} can't be reached");
            _finger.Tap(control);
            // Each tap adds a tenth of a second, so time passes between the controls of one call
            // too.
            _game.Step(seconds: 0.1f);
        }
    }

    public void Dispose() => _game.Dispose();

    void Cast()
    {
        var characters = SceneObject.FindAll<KZCharacterBase>();
        Assert.Equal(SDCharacter.GetIntEleMap()!.Count, characters.Length);
        // Neither invisible nor far too large: 4000 pixels are about 3 percent of the 480 by 270
        // picture.
        Assert.All(characters, character => Assert.InRange(PixelsOf(character.Object), 200, 4000));
        Assert.InRange(PixelsOf(SceneObject.Find("Nessa_Crow")!), 20, 400);

        TapAllIn("Clips");
        Tap("Common_Dead");
        Pass(2);
        // Two seconds after the tap the characters are still in the state E_SKILL, whereas the
        // attack below has to lead back to E_IDLE by itself.
        Assert.All(characters, character => Assert.Equal("E_SKILL", State(character)));
        Tap("Attack");
        Assert.All(characters, character => Assert.False(character.IsFinishedAnim("Attack")));
        Pass(1);
        Assert.All(characters, character => Assert.Equal("E_IDLE", State(character)));
    }

    void Portraits()
    {
        Tap("Portraits");
        var cards = SceneObject.Find("Cards")!;
        Assert.Equal(SDCharacter.GetIntEleMap()!.Count + 1, cards.Transform.ChildCount);
        Assert.All(cards.GetAllBelow<Image>(), image => Assert.True(image.Sprite, image.Object.Path));
    }

    void States()
    {
        Tap("States", "Hit", "Shield", "Hit");
        Pass(1);
        // The numbers fit a hit of 24, a shield of 30 and a heal of 24: 120 - 24 = 96, and the
        // second hit leaves 30 - 24 = 6 of the shield. The next hit uses up those 6 and takes 18,
        // which gives 78, and healing makes it 102.
        Assert.Equal("Idle, 96 of 120, 6", Words("HeroCard"));
        Tap("Hit", "Heal");
        Pass(2);
        Assert.Equal("Idle, 102 of 120, none", Words("HeroCard"));

        var hero = SceneObject.Find("HeroCard")!.Get<StatesCard>()!.Character.Object;
        // The measure for the hero when faded and, further down, when revived.
        int whole = PixelsOf(hero);
        Tap("Fade");
        Assert.InRange(PixelsOf(hero), whole * 0.3, whole * 0.8);
        Tap("Fade", "Highlight");
        var outline = SceneObject.FindFirst<KZStencilManager>()!.GetBelow<Canvas>()!.Object;
        Assert.InRange(PixelsOf(outline), 200, 4000);

        Tap("Kill");
        Assert.Equal("Dying, 0 of 120, none", Words("HeroCard"));
        Pass(3);
        Assert.Equal("Dead, 0 of 72, none", Words("FoeCard"));
        // Zero means that hiding them changes nothing, so neither the dead hero nor its outline is
        // still drawn.
        Assert.Equal((0, 0), (PixelsOf(hero), PixelsOf(outline)));
        Tap("Revive", "Highlight");
        Pass(2);
        Assert.Equal("Idle, 120 of 120, none", Words("HeroCard"));
        Assert.InRange(PixelsOf(hero), whole * 0.8, whole * 1.2);

        var boss = SceneObject.Find("BossCard")!.Get<StatesCard>()!.Character;
        // Ends with a model that was shown before, to test the way back too. At each change only
        // one Animator may be left below the boss, so the former model has to be gone.
        foreach (int model in (int[])[302, 301, 302])
        {
            Tap("Change");
            Assert.Equal(boss.GetPrefabtransByModelID(model), Assert.Single(boss.GetAllBelow<Animator>()).Transform);
        }
    }

    void Effects()
    {
        Tap("Effects");
        Assert.Equal(SDEffectTrigger.GetStrEleMap()!.Count, TapAllIn("Triggers"));
        Pass(3);
        Assert.Equal(3, SceneObject.FindAll<KZGameEffect>().Length);
        Tap("Row2/Mark_Shield", "Row2/Mark_Poison");
        Pass(0.2f);
        // Of the three effects that were left, a second tap on their triggers ends two.
        Assert.Equal("Mark_Stun", Assert.Single(SceneObject.FindAll<KZGameEffect>()).SDDataID);
    }

    void Walk()
    {
        Tap("Walk");
        var hero = KZEntityMgr.getInstance.GetHero()!;
        // Holds the button down for 30 steps; Tap would let go at once.
        _finger.Press("Right");
        Pass(3);
        _finger.Release();
        Assert.InRange(hero.Transform.Position.x, 9, 9.5f);
        Tap("Left", "Shake");
        Pass(1.5f);
        float x = hero.Transform.Position.x;
        Assert.InRange(x, 6.5f, 8.5f);
        // The shake left the camera 1.6 behind; its slide back may overshoot by one frame's step.
        float view = Assert.Single(SceneObject.FindAll<Camera>()).Transform.Position.x;
        Assert.Equal(x, view, 0.15f);
        // This layer follows the camera at 0.7 of its way: with the camera at 7 it stands at 4.9.
        Assert.Equal(view * 0.7f, SceneObject.Find("/Middle")!.Transform.Position.x, 0.05f);

        Tap("Lantern_Raise");
        Pass(0.3f);
        Assert.True(hero.IsRunningStateAnim("Interact"));
        Pass(1.5f);
        Assert.True(hero.IsRunningStateAnim("Common_Idle"));

        Tap("Tilt");
        Finger.Mouse(_game).Move(new Vector2(Width - 1, Height / 2));
        Pass(1);
        Assert.InRange(float.Abs(SceneObject.Find("Far/Tilted")!.Transform.LocalPosition.x), 0.5f, 1);
        // Starts the event once more, so that the next page is opened while it runs.
        Tap("Lantern_Raise");
    }

    void Sound()
    {
        Tap("Sound");
        TapAllIn("Music/Events");
        TapAllIn("Sounds/Events");
        // Goes past the check in Tap, which takes only names: this is a point at 1 percent of the
        // slider's width, near enough to its left end to show "0".
        _finger.Tap(Finger.On("Music/Volume/Slider", x: 0.01f));
        Assert.Equal("0", Text("Music/Volume/Value"));

        Tap("Bundle");
        Assert.Equal("Intro is playing", Text("Movies/State"));
        Tap("Streamed");
        Assert.Equal("Movies/Lanterns.mp4 is playing", Text("Movies/State"));
        // Checked before the missing film is tapped, so that the single complaint found at the end
        // can only come from there.
        Assert.Empty(_game.Complaints);
        Tap("Missing");
        Assert.Equal("Movies/Missing.mp4 has ended", Text("Movies/State"));
    }

    /// <summary>Taps every control in the rows and returns their number.</summary>
    int TapAllIn(string rows)
    {
        var controls = SceneObject.Find(rows)!.GetAllBelow<Selectable>();
        // The parent's name is included to tell apart controls of the same name in different rows.
        // The list is complete before the first tap, so controls that a tap creates are not
        // tapped.
        Tap([.. controls.Select(control => $"{control.Transform.Parent!.Name}/{control.Name}")]);
        return controls.Length;
    }

    /// <summary>How many pixels clearly change when the renderers and graphics below the object are hidden.</summary>
    int PixelsOf(SceneObject shown)
    {
        // Takes one picture with the parts hidden and one with them shown. Both steps last 0
        // seconds, so that animations stand still and only the parts make a difference. A pixel
        // counts if its red value differs by more than 16, so a change in green or blue alone goes
        // unnoticed.
        Behaviour[] parts = [.. shown.GetAllBelow<Renderer>(), .. shown.GetAllBelow<Graphic>()];
        foreach (var part in parts) part.Enabled = false;
        _game.Step(seconds: 0);
        var without = Screen.Capture();
        foreach (var part in parts) part.Enabled = true;
        _game.Step(seconds: 0);
        return Screen.Capture().Zip(without).Count(pair => Math.Abs(pair.First.r - pair.Second.r) > 16);
    }

    /// <summary>
    /// Ten steps make a second, and the cast cuts off the rest: 1.5 gives 15 steps, 0.25 only 2.
    /// </summary>
    void Pass(float seconds) => _game.Step((int)(seconds * 10), 0.1f);

    static string State(KZCharacterBase character) => $"{(KZCharacterState.StateType)character.GetCurStateType}";

    static string Text(string label) => SceneObject.Find(label)!.Get<Label>()!.Text;

    static string Words(string card) => $"{Text($"{card}/State/Value")}, {Text($"{card}/Points/Value")}, {Text($"{card}/Block/Value")}";
}
