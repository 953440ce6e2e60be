/*
 * Both dialogs are exercised as a player would use them: Open starts the gallery scene, a Finger
 * taps buttons by name or path, and Text reads what a label shows. Some tests push notice events
 * directly, for texts that no gallery button offers. Each test has its own game, while the package
 * is shared by the class.
 */
using Engine;
using Engine.UI;
using KZ;
using Xunit;

namespace Tests.client.core;

/// <summary>The launch notice and the confirm panel, in their gallery.</summary>
public sealed class NoticeTests(SamplePackage sample) : IClassFixture<SamplePackage>
{
    /// <summary>
    /// Only the last answer remains in the label, so in the third case the earlier "no" is
    /// overwritten. In the last case the notice is opened over the confirm panel, and a single
    /// Cancel must leave no card of either.
    /// </summary>
    [Theory]
    [InlineData("Open/One, Ok", "Answer: OK")]
    [InlineData("Open/Two, Yes", "Answer: yes")]
    [InlineData("Open/Two, No, Open/One, Ok", "Answer: OK")]
    [InlineData("Open/Renamed, No", "Answer: no")]
    [InlineData("Open/Confirm, Buttons/Confirm", "Answer: confirmed")]
    [InlineData("Open/Confirm, Open/One, Cancel", "Answer: cancelled")]
    public void A_button_answers_and_closes(string taps, string answer)
    {
        using var game = Open();
        foreach (var button in taps.Split(", ")) new Finger(game).Tap(button);
        Assert.Equal(answer, Text("Answer"));
        Assert.False(SceneObject.Find("Card"));
    }

    /// <summary>
    /// A known key is replaced by its text before the value goes in. Without a placeholder the
    /// value is appended, and with an empty value the placeholder stays. The last text is one that
    /// string.Format would reject. The three leading spaces come from isInsertEmptyGap.
    /// </summary>
    [Theory]
    [InlineData("Fetch {0} now?", "3 MB", "   Fetch 3 MB now?")]
    [InlineData("HOT_UPDATE_WILL_DOWNLOAD_TIP", "3 MB", "   An update is ready.\n3 MB will be downloaded.")]
    [InlineData("Size: ", "3 MB", "   Size: 3 MB")]
    [InlineData("Fetch {0}", "", "   Fetch {0}")]
    [InlineData("Fetch {0} :-} {1", "3 MB", "   Fetch 3 MB :-} {1")]
    public void The_message_takes_its_value(string text, string value, string shown)
    {
        using var game = Open();
        // The notice is open with two buttons first, so the event must also exchange Yes and No
        // for Ok.
        new Finger(game).Tap("Open/Two");
        SceneObject.FindFirst<UILaunchNotice>()!.isInsertEmptyGap = true;
        KZSysEventMgr.PushEvent(KZSysEventType.NOTICE_OPEN_ONE, new() { strParam1 = text, strParam2 = value });
        Assert.Equal((shown, true, false), (Text("Message"), (bool)SceneObject.Find("Ok"), (bool)SceneObject.Find("Yes")));
    }

    [Fact]
    public void Closing_gives_the_buttons_their_first_texts_back()
    {
        using var game = Open();
        var finger = new Finger(game);
        finger.Tap("Open/Renamed");
        // Only the third parameter is given, so the other button must keep the text "Keep it".
        KZSysEventMgr.PushEvent(KZSysEventType.NOTICE_SET_BUTTON, new() { strParam3 = "Away" });
        Assert.Equal(("Keep it", "Away"), (Text("No/Text"), Text("Yes/Text")));
        finger.Tap("Yes");
        finger.Tap("Open/Two");
        Assert.Equal(("No", "Yes"), (Text("No/Text"), Text("Yes/Text")));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_button_for_the_white_list_appears_late_and_not_in_debug_builds(bool debug)
    {
        using var game = Open(debug);
        var button = SceneObject.Find("Open/One")!;
        var panel = SceneObject.FindFirst<NoticesGallery>()!.confirmPanel;
        // The gallery's own button is borrowed as the repair button, and adding the component
        // hides it. It comes back between the 86th and the 95th frame, unless this is a debug
        // build.
        var repair = button.Add<UIRepairGame>();
        repair.confirmPanel = panel.Object;
        repair.confirmText = panel.confirmText;
        repair.errorStringFormat = "Sure?";
        repair.buttonConfirm = panel.buttonConfirm!;
        repair.buttonCancel = panel.buttonCancel!;
        game.Step(85);
        Assert.False(button.Active);
        game.Step(10);
        Assert.Equal(!debug, button.Active);
        if (debug) return;
        new Finger(game).Tap("Open/One");
        // The missing Ok shows that the tap no longer opens the notice that this button opened
        // before.
        Assert.Equal(("Sure?", false), (Text("ConfirmPanel/Card/Message"), (bool)SceneObject.Find("Ok")));
    }

    TestGame Open(bool debug = false)
    {
        var game = new TestGame(o => o with { Package = sample.File, Scene = "gallery/notices", Debug = debug });
        game.Step(2);
        return game;
    }

    static string Text(string label) => SceneObject.Find(label)!.Get<Label>()!.Text;
}
