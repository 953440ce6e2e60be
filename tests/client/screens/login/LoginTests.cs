/*
 * Pushes the login view once for each test, on the canvas made by the base class, and drives it by
 * taps, by direct calls and by messages of the network manager. The view moves between panels, and
 * Shown names those that are active, so a comparison with one name also proves that no second
 * panel is open. The tests cover the way from the card to the movie, the player's name, and the
 * loading bar.
 */
using System.Linq;
using Engine;
using Engine.UI;
using KZ;
using Message;
using Xunit;

namespace Tests;

/// <summary>The client's login screen alone, with the sample's template.</summary>
public sealed class LoginTests : LevelViewGame
{
    readonly UILogin _login;

    public LoginTests(SamplePackage sample) : base(sample) => _login = (UILogin)UIManager.PushUI(UITypes._UI_LOGIN, isDirect: true)!;

    string Shown => string.Join(' ', _login.loginStatusUI.Where(static panel => panel.Active).Select(static panel => panel.Name));

    [Fact]
    public void Only_with_the_lantern_the_way_begins()
    {
        Assert.Equal(("Login", BundleVersionBindings.BundleVersion), (Shown, _login.buildVersionText!.Text));
        // "Service" switches back and forth: the first tap takes "SetOut" out of reach, the second
        // brings it back.
        Tap("Service");
        Assert.Null(Finger.Reach("SetOut"));
        // The handler is called directly, past the unreachable button, to show that it refuses by
        // itself too.
        _login.OnClickStartBtn();
        Assert.Equal("Login", Shown);
        Tap("Service");
        Tap("SetOut");
        Assert.Equal(("Movie", ""), (Shown, _login.buildVersionText.Text));
    }

    [Fact]
    public void The_name_comes_from_the_server_and_goes_to_it()
    {
        var server = KZVeltraNetworkMgr.getInstance;
        // An answer without properties must leave the name empty and not fail.
        server.OnGetPorpsResult(new());
        Assert.Equal("", _login.nameField.Text);
        server.OnGetPorpsResult(new() { Props = new() { Props = new() { ["name"] = "Ann" } } });
        Assert.Equal("Ann", _login.nameField.Text);

        Tap("Name");
        // The letter is added at the end of "Ann". The tap on "Service" then leaves the field, and
        // the name must be in the shared properties.
        new Finger(Game).Type("a");
        Tap("Service");
        Assert.Equal("Anna", KZVeltraSharedData.getInstance.netProps!.Props!["name"]);
    }

    [Fact]
    public void A_full_bar_leads_to_the_card()
    {
        _login.SetLoginState(LoginStatus.Loading);
        // The bar moves by half its length in a second: 0.1 s takes it from 0.5 to 0.55. One more
        // second would pass the end, so it stops at 100 % and the view changes panel.
        _login.loadingSlider.Value = 0.5f;
        _login.OnTick(0.1f);
        Assert.Equal((0.55f, "Lighting the lanterns: 55 %"), (_login.loadingSlider.Value, _login.loadingText.Text));
        _login.OnTick(1);
        Assert.Equal(("Lighting the lanterns: 100 %", "Login"), (_login.loadingText.Text, Shown));
    }
}
