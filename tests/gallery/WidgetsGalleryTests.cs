/*
 * Plays a written list of steps on each page of the widget gallery and compares a label after
 * every one. The whole list runs twice, with a restart of the Lua state after each round, to show
 * that the scripts come up again in their first state. Each page has a game of its own, so the
 * pages don't influence one another.
 */
using Engine;
using Engine.UI;
using KZ;
using Xunit;

namespace Tests.gallery;

/// <summary>The pages of the widgets, operated with a finger.</summary>
public sealed class WidgetsGalleryTests(SamplePackage sample) : IClassFixture<SamplePackage>
{
    /// <summary>
    /// Steps on a page, as "tap CONTROL | LABEL | TEXT" or "drag CONTROL X Y | LABEL | TEXT": afterwards the label must show the text.
    /// After a restart of the scripts all steps must have the same results again.
    /// </summary>
    [Theory]
    [InlineData("Lists",
        "tap Wishes/Actions/End | Wishes/Told | 100,000 items in 8 cells",
        "tap Wishes/Actions/Top | Rows/Wish/Number | No. 1",
        "tap Wishes/Actions/Ten | Wishes/Told | 10 items in 8 cells",
        "tap Lanterns/Actions/Jump | Lanterns/View/Window/Cells/7/Number | 50,000",
        "tap Lanterns/Actions/Glide | Lanterns/View/Window/Cells/7/Number | 8",
        "drag Boats/View -150 0 | Boats/Told | 100,000 items in 10 cells",
        "drag Letters/View 0 90 | Letters/Title | Pull it past its end for ten more",
        "drag Letters/View 0 90 | Letters/Title | Pull it past its end for ten more",
        "drag Letters/View 0 90 | Letters/Title | Pull it past its end for ten more",
        "drag Letters/View 0 90 | Letters/Title | Pull it past its end for ten more",
        "drag Letters/View 0 90 | Letters/Told | 30 items in 4 cells")]
    [InlineData("Pages",
        "tap Dots/Marsh | Places/Told | The Reed Marsh",
        "drag Places/View -150 0 | Places/Told | The Sunken Shrine",
        "drag Places/View 150 0 | Places/Told | The Reed Marsh",
        "tap Lanterns/Next | Lanterns/Told | No. 4 to 6 of 14",
        "tap Lanterns/Back | Lanterns/Told | No. 1 to 3 of 14",
        "drag Wishes/View -250 0 | Wishes/Told | Wish 2 of 8",
        "drag Letters/View -170 0 | Letters/Told | Slide them, or tap one",
        "drag Shelves/View -90 0 | Shelves/Told | Shelf 1 moves",
        "drag Shelves/View 0 60 | Shelves/Told | The list moves",
        "tap Tale/More | Tale/Told | It fits",
        "tap Tale/More | Tale/Told | It fits",
        "tap Tale/More | Tale/Told | It scrolls")]
    [InlineData("Chat",
        "tap __HyperlinkImage | Link/Told | The Reed Marsh",
        "tap Link/Copy | Moves/Told | 200 messages in 8 cells",
        "tap Moves/Top | Moves/Told | 200 messages in 8 cells",
        "drag Messages/View 0 -200 | Link/Told | The Reed Marsh",
        "tap Moves/End | Moves/Told | 200 messages in 8 cells")]
    [InlineData("Motion",
        "tap Panel/Out | Panel/Told | It has gone",
        "tap Panel/In | Panel/Told | It has come, and it swings",
        "tap Sprites/Next | Sprites/Told | Face 2 of 6",
        "tap Clips/Binder | Clips/Told | The boat is there",
        "tap Clips/Number | Clips/Told | The boat is there",
        "tap Clips/Once | Clips/Told | The boat is there",
        "tap Clips/Binder | Clips/Told | The boat is back",
        "tap Curve/Light | Curve/Told | It lights up from below",
        "tap Sparks/Throw | Sparks/Told | Thrown; gone after 1.2 seconds")]
    [InlineData("Text",
        "tap Fitting/Longer | Fitting/Sized | A calm lake and a full moon.",
        "tap Digits/Less | Fitting/Sized | A calm lake and a full moon.",
        "tap Typing/Type | Typing/Room/Text | Tonight the <color=#FFB65C>lanterns</color> sail. Write you")]
    [InlineData("Helpers",
        "tap Switch/Lamp | Switch/Told | Changed",
        "tap Fitters/More | Fitters/Grown/Text | A line\nand another",
        "tap Fitters/Again | Fitters/Late/Text | This panel gets its height after thirty frames.",
        "tap Radar/Roll | Radar/Title | A radar chart",
        "tap Kept/Push | Kept/Told | Pushed out: 1")]
    public void A_page_answers(string tab, params string[] steps)
    {
        using var game = new TestGame(options => options with { Package = sample.File, Scene = "gallery/widgets" });
        game.Step(3);
        var finger = new Finger(game);
        // The tab is tapped once, before the rounds. After a restart the same page must therefore
        // still be open, or the first step of the second round finds nothing.
        finger.Tap("Tabs/" + tab);
        for (var round = 0; round < 2; round++)
        {
            // Gives the page a second to build itself, after the tab was opened as well as after
            // the restart.
            finger.Wait(1);
            // Steps build on one another and can't be reordered: "tap Tale/More" stands there
            // three times and answers "It fits" twice before "It scrolls". Likewise the letters
            // reach 30 items only through repeated pulls.
            foreach (var step in steps)
            {
                // "drag Boats/View -150 0 | Boats/Told | 100,000 items in 10 cells" gives three
                // parts, and the first splits into the words drag, Boats/View, -150 and 0. So a
                // control's path must not contain a space, while the expected text may.
                var parts = step.Split(" | ");
                var words = parts[0].Split(' ');
                // The spot is found anew for every step, because earlier steps may have moved or
                // replaced the control.
                var start = Finger.On(words[1]);
                // The two numbers are an offset from the start: -150 0 from the point (400, 300)
                // ends at (250, 300). Any first word other than "tap" is taken as a drag and needs
                // both numbers.
                if (words[0] == "tap") finger.Tap(start);
                else finger.Drag(start, start.Point + new Vector2(float.Parse(words[2]), float.Parse(words[3])));
                // Animations and scrolling get 1.5 s to come to rest. A step's text has to hold
                // after that time, which is why passing states don't appear in the lists.
                finger.Wait(1.5f);
                // The step stands on both sides, where it can't cause a difference, so that a
                // failure message names the step along with the texts.
                Assert.Equal((parts[0], parts[2]), (parts[0], SceneObject.Find(parts[1])!.Get<Label>()!.Text));
            }
            // Also runs after the second round, so the check for complaints below covers two
            // restarts, the last with nothing tapped after it.
            KZGameBooterMgr.RestartLuaVM();
        }
        Assert.Empty(game.Complaints);
    }
}
