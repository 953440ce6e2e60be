/*
 * Tests components that show a row of sprites one after another: frames described by a table row,
 * fixed sprite arrays with and without a delay, and icons loaded by number. The fixture packs the
 * pictures and the table once for the class, and each test opens its own game on that package.
 * Watch steps the game and notes each change of the image's sprite, so an expectation is a list of
 * picture names. Sprites prepares an inactive object, which the test completes and then activates.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.UI;
using KZ;
using Veltra.Framework;
using Xunit;

namespace Tests;

public sealed class SpriteAnimationTests(SpriteAnimationTests.Content content) : IClassFixture<SpriteAnimationTests.Content>
{
    /// <summary>A flame of eight pictures, another that can't be formatted, and the built-in pictures of one icon.</summary>
    public sealed class Content : IDisposable
    {
        /// <summary>
        /// Flicker gives each picture 800 / 8 = 100 ms, while Slow has 7 ms for eight pictures,
        /// less than one each. Still has no placeholder, so each number yields Flame3. Broken has
        /// an unclosed brace, which string.Format rejects.
        /// </summary>
        readonly TemporaryContent _content = new()
        {
            ["tables/bundle.txt"] = "tables",
            ["tables/SDUIFrame.txt"] = TestTables.Json("""
                Flicker: 'FrameFormat': 'Flame{0}', 'FrameStart': 1, 'FrameStop': 8, 'Duration': 800, 'Scale': '1,2,1'
                Slow: 'FrameFormat': 'Flame{0}', 'FrameStart': 1, 'FrameStop': 8, 'Duration': 7, 'Scale': '1,1,1'
                Still: 'FrameFormat': 'Flame3', 'FrameStart': 0, 'FrameStop': 8, 'Duration': 800, 'Scale': '1,1,1'
                Broken: 'FrameFormat': 'Flame{0', 'FrameStart': 1, 'FrameStop': 8, 'Duration': 800, 'Scale': '1,1,1'
                """),
            ["templates/bundle.txt"] = "ui",
            ["templates/BundleResources/UI/UIFrameBase.prefab"] = "<Object><Image/><UIAnimFrameComponent/></Object>",
            ["art/bundle.txt"] = "art",
        };

        public Content()
        {
            var picture = new Texture2D(2, 2).EncodePng();
            // The flames lie directly under "art" and the icons under Resources/icons, where
            // Resources.Load finds them. The counts, three of "cry" and four of "fan", fix the
            // names that the tests expect.
            foreach (var number in Enumerable.Range(1, 8)) _content.Write($"art/Flame{number}.png", picture);
            foreach (var number in Enumerable.Range(1, 3)) _content.Write($"art/Resources/icons/cry{number}.png", picture);
            foreach (var number in Enumerable.Range(1, 4)) _content.Write($"art/Resources/icons/fan{number}.png", picture);
            Modules.Add(typeof(UIManager).Assembly);
            _content.Pack();
        }

        public string File => _content.Package;

        public void Dispose() => _content.Dispose();
    }

    /// <summary>
    /// What the image shows in 41 frames of 0.02 s. If a picture is shown for too long, the next ones keep their full time.
    /// </summary>
    [Theory]
    [InlineData("Flicker", "Flame1 Flame2 Flame3 Flame4 Flame5 Flame6 Flame7")]
    [InlineData("Slow", "Flame1")]
    [InlineData("Still", "Flame3")]
    [InlineData("Broken", "")]
    [InlineData("Unknown", "")]
    public void A_row_is_played_frame_by_frame(string id, string shown)
    {
        using var game = new TestGame(o => o with { Package = content.File });
        TestTables.Start();
        AppHelper.InitHelper(new SceneObject());
        var flame = UIAnimFrameComponent.CreateAnimFrame(id)!;
        // In 0.82 s, exact steps of 100 ms would pass all eight flames. Only seven appear, because
        // a picture that overruns its time pushes the later ones back.
        Assert.Equal(shown, Watch(game, flame.Get<Image>()!, 41, 0.02f));
        // A row that can't be formatted and an id without a row each log one error, but the object
        // is still created.
        Assert.Equal(id is "Broken" or "Unknown" ? 1 : 0, game.Errors.Length);
        flame.Transform.LocalPosition = Vector3.One;
        flame.ResetPos();
        // ResetPos moves the object back to zero and leaves it at the row's scale, 1,2,1 for
        // Flicker. Without a row the scale stays at one.
        Assert.Equal((Vector3.Zero, new Vector3(1, id == "Flicker" ? 2 : 1, 1)),
            (flame.Transform.LocalPosition, flame.Transform.LocalScale));
    }

    [Fact]
    public void Sprites_without_loop_stop_at_the_last_and_begin_again_when_enabled()
    {
        using var game = new TestGame(o => o with { Package = content.File });
        var anim = Sprites<SpriteAnim>();
        var image = anim.Object.Add<Image>();
        anim.Object.SetActive(true);
        Assert.Equal("cry1 cry2 cry3", Watch(game, image, 40, 0.05f));
        // Play after the end doesn't start the sequence over; the image stays at cry3. Switching
        // the component off and on does.
        anim.Play();
        Assert.Equal("cry3", Watch(game, image, 40, 0.05f));
        anim.Enabled = false;
        anim.Enabled = true;
        Assert.Equal("cry1 cry2", Watch(game, image, 10, 0.05f));
    }

    [Fact]
    public void A_delayed_sequence_shows_its_object_only_while_it_plays_and_waits_only_once()
    {
        using var game = new TestGame(o => o with { Package = content.File });
        var anim = Sprites<SequenceFrameAnim>();
        anim.imageObject = new SceneObject();
        anim.delayTime = 0.5f;
        var image = anim.imageObject.Add<Image>();
        anim.Object.SetActive(true);
        // Nine steps make 0.45 s, just short of the delay of 0.5 s, so the object is still hidden.
        game.Step(9, 0.05f);
        Assert.False(anim.imageObject.Active);
        Assert.Equal("cry1 cry2 cry3", Watch(game, image, 25, 0.05f));
        game.Step(10, 0.05f);
        Assert.False(anim.imageObject.Active);
        anim.Enabled = false;
        anim.Enabled = true;
        // One step of 0.05 s is far less than the delay, so seeing the object now proves that the
        // second start doesn't wait.
        game.Step(1, 0.05f);
        Assert.True(anim.imageObject.Active);
    }

    /// <summary>
    /// Calls of <c>PlayByCfg</c> and others, two frames apart; then what is shown, and whether the image is visible.
    /// </summary>
    [Theory]
    [InlineData("1", "cry1 cry2 cry3", true)]
    [InlineData("1 1", "cry1 cry2 cry3", true)]
    [InlineData("1 2", "fan1 fan2 fan3 fan4", true)]
    [InlineData("1 still", "", true)]
    [InlineData("1 hide show", "cry1 cry2 cry3", true)]
    [InlineData("hide 1 show", "cry1 cry2 cry3", true)]
    [InlineData("99", "", false)]
    [InlineData("99 1", "cry1 cry2 cry3", true)]
    public void An_icon_loads_and_plays_and_the_newest_call_counts(string calls, string shown, bool isVisible)
    {
        using var game = new TestGame(o => o with { Package = content.File });
        var icon = new SceneObject();
        var image = icon.Add<Image>();
        var anim = icon.Add<ConfigSpriteAnim>();
        foreach (var call in calls.Split())
        {
            if (call == "still") anim.ShowStill();
            else if (call is "hide" or "show") icon.SetActive(call == "show");
            else anim.PlayByCfg(int.Parse(call));
            game.Step(2, 0.05f);
        }
        // Five more frames give the newest call time to load its pictures before the watch begins.
        game.Step(5, 0.05f);
        // The icon loops and the watch may begin at any picture, so the names are sorted and
        // repeats dropped. After "1 2" a leftover "cry" would show up here.
        Assert.Equal(shown, string.Join(' ', Watch(game, image, 20, 0.05f).Split().Order().Distinct()));
        // An icon without pictures, 99, hides the image. ShowStill leaves the image visible but
        // switches the animation off.
        Assert.Equal((isVisible, shown != ""), (image.Enabled, anim.Enabled));
        Assert.Empty(game.Errors);
    }

    /// <summary>
    /// The object is inactive before the component is added, so that the sprites and isLoop are set
    /// by the time it is first enabled. The caller adds what else is needed and then activates it.
    /// </summary>
    static T Sprites<T>() where T : SpriteSequence, new()
    {
        var o = new SceneObject();
        o.SetActive(false);
        var anim = o.Add<T>();
        anim.AllSprites = [.. Enumerable.Range(1, 3).Select(number => Resources.Load<Sprite>($"icons/cry{number}"))];
        anim.isLoop = false;
        return anim;
    }

    /// <summary>The names of the sprites in the order in which they appear, from the present one on.</summary>
    static string Watch(TestGame game, Image image, int frames, float seconds)
    {
        var seen = new List<string>();
        // The image is looked at before each step, so the loop looks and steps once more than
        // "frames" says: 41 gives 42 looks.
        for (var i = 0; i <= frames; i++)
        {
            var name = image.Sprite ? image.Sprite.Name : "";
            // Only neighbours are compared, so a picture that returns later is listed again.
            if (seen.Count == 0 || seen[^1] != name) seen.Add(name);
            game.Step(1, seconds);
        }
        // An image without a sprite counts as an empty name. Trimming removes it at either end:
        // "", "cry1", "cry2" becomes "cry1 cry2".
        return string.Join(' ', seen).Trim();
    }
}
