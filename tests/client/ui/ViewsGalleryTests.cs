/*
 * Operates the sample's gallery scene by tapping its controls and reading the texts that result.
 * Tap does the work for most tests: it takes a list of controls, taps them one after another and
 * lets some frames pass after each. What a name means depends on the moment, since an open alert
 * receives the tap instead of the scene. The scene is loaded anew for each test, so counts in the
 * texts start from the same state.
 */
using System;
using System.Linq;
using Engine;
using Engine.UI;
using KZ;
using Xunit;

namespace Tests;

/// <summary>The sample's alert and real lists, operated as a person does.</summary>
public sealed class ViewsGalleryTests : IClassFixture<SamplePackage>, IDisposable
{
    readonly TestGame _game;

    public ViewsGalleryTests(SamplePackage sample)
    {
        _game = new(o => o with { Package = sample.File, Scene = "gallery/base-views" });
        _game.Step(3);
    }

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// The controls that are tapped (of two alerts, in the upper one), the answer, and the titles of the alerts that are still open.
    /// </summary>
    [Theory]
    [InlineData("Alerts/Two Cancel", "Answer: keep it", "")]
    [InlineData("Alerts/Both Confirm", "Answer: OK", "Your wish")]
    [InlineData("Alerts/Both Confirm Confirm", "Answer: let it fly", "")]
    public void An_answer_calls_back_and_closes_its_own_alert(string taps, string answer, string open)
    {
        Tap(taps);
        var titles = SceneObject.FindAll<UIAlert>().Select(alert => alert.title!.Text);
        Assert.Equal((answer, open), (Text("Alerts/Answer"), string.Join(", ", titles)));
    }

    [Fact]
    public void An_alert_that_is_filled_again_shows_the_new_buttons_and_answers_once()
    {
        Tap("Alerts/One");
        var alert = SceneObject.FindFirst<UIAlert>()!;
        int answers = 0;
        Assert.False(alert.cancelBtn.Object.Active);
        // The alert was opened with one button and is filled again with two. The empty text for
        // confirming falls back to "OK", and the cancel button must be active again to take the
        // tap.
        alert.Show("", "Again?", "", "No", UIAlert.AlertType.TwoButton, null, _ => answers++, TextAnchor.UpperLeft);
        Assert.Equal(("OK", "No"), (alert.confirm.Text, alert.cancel.Text));
        Tap("Cancel");
        Assert.Equal(1, answers);
    }

    [Fact]
    public void A_list_scrolls_to_the_cell_that_was_pushed_in_the_same_frame()
    {
        Tap("Actions/Fill Actions/Push");
        // A normalized position of 0 is the bottom, where the pushed cell lies.
        Assert.Equal(0, SceneObject.Find("Wishes/Scroll")!.Get<ScrollView>()!.VerticalNormalizedPosition, 0.001f);
        Tap("Actions/Clear");
        // The figures add up: of 13 cells made, 8 are in the pool and 5 destroyed, so none is
        // shown.
        Assert.Equal("Shown 0 · in the pool 8 · made 13 · destroyed 5", Text("Wishes/Figures").Replace("   ", " "));
    }

    [Fact]
    public void Only_the_failing_cell_stays_dark()
    {
        Assert.Equal(["burns 3 hours", "not drawn", "burns 5 hours"],
            SceneObject.Find("Lamps/Row")!.GetAllBelow<Label>().Select(label => label.Text));
        // The failure is logged once, with the path of the cell, and the lamp after it is still
        // drawn.
        Assert.StartsWith("Gallery/Lists/Lamps/Row/LampCell", Assert.Single(_game.Log, line => line.Kind != LogKind.Log).Text);
    }

    static string Text(string path) => SceneObject.Find(path)!.Get<Label>()!.Text;

    void Tap(string controls)
    {
        foreach (var control in controls.Split())
        {
            _game.Step();
            // This is looked up anew for each control, because the previous tap may have opened or
            // closed an alert. In "Alerts/Two Cancel" the first name is a path in the scene and
            // the second a button on the alert's card.
            var alert = SceneObject.FindAll<UIAlert>().LastOrDefault();
            new Finger(_game).Tap(alert ? (Vector2)alert.Transform.Find("Card/Answers/" + control)!.Position : Finger.On(control));
            _game.Step(5);
        }
    }
}
