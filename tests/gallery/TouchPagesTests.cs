/*
 * Presses, holds, drags and releases controls of the widget gallery and reads what the boxes tell.
 * Each case gets a new game and opens its tab first, because the controls are looked for on the
 * open page. The finger stays down between Press and Release, so checks made in between see the
 * held state.
 */
using System;
using Engine;
using Engine.UI;
using Xunit;

namespace Tests.gallery;

/// <summary>The boxes of the widget gallery that are dragged, held and tapped, with the sample's scripts behind them.</summary>
public sealed class TouchPagesTests : IClassFixture<SamplePackage>, IDisposable
{
    readonly TestGame _game;
    readonly Finger _finger;

    public TouchPagesTests(SamplePackage sample)
    {
        _game = new(options => options with { Package = sample.File, Scene = "gallery/widgets", Width = 1280, Height = 720 });
        _finger = new(_game);
        _game.Step(3);
    }

    public void Dispose() => _game.Dispose();

    /// <summary>The tab, the control held for half a second, where it is dragged then, and the label with its expected text.</summary>
    [Theory]
    [InlineData("Drag", "Held/List/View/Rows/HeldCell", "Boats/Row/Left", "Boats/Told", "Lantern 1 went on board")]
    [InlineData("Drag", "Pulled/List/Row/PulledCell", "Boats/Row/Right", "Boats/Told", "Lantern 1 went on board")]
    [InlineData("Drag", "Pairs/Image", "Pairs/ImageSlot/Picture", "Pairs/Told", "The slot shows the image")]
    [InlineData("Drag", "Pairs/Item", "Pairs/ItemSlot", "Pairs/Told", "Item was dropped")]
    [InlineData("Drag", "Bag/Items/BagCell", null, "Bag/Told", "Chosen: 3 × Rune")]
    [InlineData("Helpers", "Portrait/Next", null, "Portrait/Told", "Bram has arrived")]
    [InlineData("Helpers", "Big/Switch", null, "Big/Told", "Given back")]
    public void A_box_tells_what_happened(string tab, string from, string? to, string line, string told)
    {
        Open(tab);
        _finger.Press(from);
        _finger.Wait(0.5f);
        // Rows without a target release the finger where it was pressed, after the same half
        // second, so they test a hold and not a drag. With a target, the wait comes before the
        // movement, so the hold is recognised before the drag begins.
        if (to is not null) _finger.Glide(to);
        _finger.Release();
        // The text is read ten frames after the release, which gives the scripts time to answer.
        _game.Step(10);
        Assert.Equal(told, TextOf(line));
        Assert.Empty(_game.Complaints);
    }

    [Theory]
    [InlineData("Holds/Lantern", "A paper lantern burns for one evening.")]
    [InlineData("Holds/List/View/Rows/Harbour", "Boats to the marsh leave at dusk.")]
    public void A_tip_is_seen_as_long_as_its_thing_is_held(string held, string tip)
    {
        Open("Drag");
        _finger.Press(held);
        _finger.Wait(0.5f);
        // Read while the finger is still down, since the tip exists no longer than the hold.
        Assert.Equal(tip, TextOf("Holds/Tip/Text"));
        _finger.Release();
        // No frame is stepped here by the test: the tip must be gone as soon as Release returns.
        Assert.False(SceneObject.Find("Holds/Tip"));
    }

    static string TextOf(string label) => SceneObject.Find(label)!.Get<Label>()!.Text;

    /// <summary>
    /// The prefix tells the tab from any other control of that name, and three frames let its page
    /// appear.
    /// </summary>
    void Open(string tab)
    {
        _finger.Tap("Tabs/" + tab);
        _game.Step(3);
    }
}
