/*
 * Drives the title and the menu of the sample game by taps and keys and checks what its scripts
 * show: sign-in, choice of server, notices, faulty menu entries, and the change back to the title.
 * The services offer nothing to download, so each test reaches the title quickly. xUnit makes a
 * new instance for each test, which therefore has its own Road, while the sample package is
 * shared. Tests that need a real picture dispose that Road and put one with an off-screen display
 * in its place.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.UI;
using KZ;
using Services;
using Xunit;

namespace Tests.player;

/// <summary>What the sample game's scripts do on the title and in the menu.</summary>
public sealed class SampleScreenTests(SamplePackage sample) : IClassFixture<SamplePackage>, IDisposable
{
    /// <summary>
    /// Not readonly, because two tests replace it. Dispose ends whichever is current, so the
    /// replaced one must be disposed by hand.
    /// </summary>
    Road _road = new(sample, "nothing");

    public void Dispose() => _road.Dispose();

    /// <summary>
    /// A new finger at each use. A press and its release need the same one, so keep it in a local
    /// for that. The name still stands for the type as well, as in Finger.Reach.
    /// </summary>
    Finger Finger => new(_road);

    static string Status => Road.Text("ServerState")!;
    static string Server => Road.Text("Server/Text")!;
    /// <summary>
    /// The names of the open script views without the cells inside them. A name that occurs twice
    /// is a screen that was opened twice.
    /// </summary>
    static string[] Screens => [.. from view in SceneObject.FindAll<UILuaView>() where !view.isCell select view.Name];

    [Theory]
    [InlineData("login-fails")]
    [InlineData("login-cancels")]
    public void A_sign_in_that_did_not_work_says_so_and_can_be_tried_again(string answer)
    {
        _road.Start().ToTitle();
        _road.Services.Switches = Switches.Parse(answer);
        _road.Press("SignIn");
        _road.Until(() => Status.Contains("try again"));
        // Without a session the way into the game must not be offered.
        Assert.False(SceneObject.Find("Enter"));

        _road.Services.Switches = new();
        _road.Press("SignIn");
        _road.Until(() => Status.Contains("Connected") && Finger.Reach("Enter") is not null);
    }

    [Fact]
    public void The_second_half_of_a_double_click_does_nothing()
    {
        _road.Start().ToTitle();
        // The place is kept, not looked up again, so that the later taps land on the same spot
        // whatever has appeared there since.
        var place = Finger.On("SignIn");
        Finger.Tap(place);
        Finger.Tap(place);
        _road.Until(() => SceneObject.Find("Enter"));
        // A late tap, made as soon as Enter exists. It must not carry the player past the title.
        Finger.Tap(place);
        _road.Wait(1);
        Assert.True(SceneObject.Find("Title"));

        foreach (var control in (string[])["Enter", "Account", "SignOut"])
        {
            _road.Until(() => Finger.Reach(control) is not null);
            place = Finger.On(control);
            Finger.Tap(place);
            Finger.Tap(place);
            _road.Wait(0.7f);
            // The second tap must not open the same screen again.
            Assert.Distinct(Screens);
        }
        _road.Until(() => Road.IsAtTitle);
        // However often the controls were tapped, the phone got one Login and one Logout, in this
        // order.
        Assert.Equal(["Login", "Logout"], _road.Phone.Calls.Select(call => call.Method).Where(method => method is "Login" or "Logout"));
        Assert.Empty(_road.Errors);
    }

    [Fact]
    public void A_server_under_maintenance_cannot_be_entered_and_the_choice_outlasts_the_run()
    {
        _road.Start().ToTitle();
        var servers = ServerListInstance.CurrentServerList;
        var first = servers[0].serverName;
        var closed = servers[1].serverName;
        var last = servers[2].serverName;
        // Changes the client's own list, so the text that the status shows later can have come
        // from nowhere else.
        servers[1].upholdText = "Back at six.";
        Assert.Equal(first, Server);

        _road.Press("SignIn", "Server", closed);
        // The closed server can be chosen, but the connection to the one before must be given up.
        _road.Until(() => SceneObject.Find("Enter") && _road.Services.GameServer.OpenConnections == 0);
        _road.Wait(1);
        Finger.Tap("Enter");
        _road.Wait(1);
        Assert.Equal((closed, "Back at six."), (Server, Status));

        _road.Press("Server", last);
        _road.Until(() => Status.Contains("Connected"));
        // A new run on the same device. The choice must have been saved there to be shown again.
        _road.Start().ToTitle();
        Assert.Equal(last, Server);
    }

    [Fact]
    public void The_menu_tells_of_a_lost_connection_and_of_a_failed_payment()
    {
        _road.Start().ToTitle();
        _road.Press("SignIn", "Enter");
        _road.Until(() => Road.Text("Menu/ServerState")?.Contains("Connected") == true);

        _road.Services.Switches = Switches.Parse("pay=fail");
        // Calls the SDK's agent directly, as no control of the sample is needed to see how the
        // menu reports the refused payment.
        TWSDKAgent.GetInstance()!.Pay("order", 1, "lantern", 1, "role", "", "", "");
        _road.Until(() => Road.Text("Toast/Pill/Text")?.Contains("payment") == true);

        // Comes last, because the connection does not return after this.
        _road.Services.GameServer.Dispose();
        _road.Until(() => Status.Contains("No connection"));
    }

    /// <summary>
    /// The window asked for is 480 by 540, taller than wide. The game keeps the width but draws 300
    /// high, a ratio of 1.6, instead of stretching the title over the full height.
    /// </summary>
    [Fact]
    public unsafe void A_window_that_is_resized_to_half_a_desktop_keeps_the_title_in_a_shape_that_it_fits()
    {
        _road.Dispose();
        _road = new(sample, "nothing", Display.OffScreen) { Height = 180 };
        _road.Start().ToTitle();
        SDL.SDL3.SDL_SetWindowSize(SDL.SDL3.SDL_GL_GetCurrentWindow(), 480, 540);
        _road.Wait(0.1f);
        Assert.Equal((480, 300), (Screen.Width, Screen.Height));
    }

    [Fact]
    public void A_faulty_menu_entry_is_named_and_leaves_the_others_alone()
    {
        _road.Start().ToTitle();
        // Entries placed in package.loaded are what require returns, without looking for a file.
        // This is done before the menu opens, with one fault each: no order, true in place of a
        // table, and an icon that does not exist.
        ScriptGame.Host.luaState!.Eval("""
            local entries = {
              Unordered = { title = "Unordered", icon = "IconCastle", open = print },
              Returnless = true, -- what require makes of a file without "return"
              Misspelt = { order = 1, title = "Misspelt", icon = "IconCastel", open = print },
            }
            for _, name in ipairs { "Unordered", "Returnless", "Misspelt" } do
              package.loaded[name] = entries[name]
              table.insert(require "menu.EntryList", name)
            end
            """);
        _road.Press("SignIn", "Enter");
        // An unknown icon does not cost an entry its place, and the sound entry Account is still
        // there.
        _road.Until(() => Finger.Reach("Account") is not null && Finger.Reach("Misspelt") is not null);
        // Demands exactly three errors in this order, each naming its entry and what is wrong with
        // it.
        Assert.Collection(_road.Errors,
            line => Assert.Matches("Unordered .*'order'", line),
            line => Assert.Matches("Returnless .*return", line),
            line => Assert.Matches("Misspelt.*IconCastel", line));
    }

    [Fact]
    public void Notices_show_both_lists_with_the_picture_scroll_and_block_the_title_until_closed()
    {
        _road.Start().ToTitle();
        var festival = KZNetWorkContext.gameAnnouncementList![0];
        var news = KZNetWorkContext.operationAnnouncementList![0];
        // Sixty line breaks make the text taller than the page, so there is something to scroll.
        // The fields set to null below must not upset the window.
        news.content = new string('\n', 60) + "The end";
        news.shortHead = null;
        news.date = null;
        news.signor = null;

        _road.Press("Notices");
        // Collects the height of the text in each frame from its first appearance until the
        // picture is there. The final height must match the greatest within 0.5, so the text may
        // not have stood higher before the picture came. Max throws if no text was seen.
        var places = new HashSet<float>();
        _road.Until(() =>
        {
            if (Road.Text("Content") is { Length: > 0 }) places.Add(SceneObject.Find("Content")!.Transform.Position.y);
            return SceneObject.Find("Picture");
        });
        _road.Wait(0.1f);
        Assert.Equal(SceneObject.Find("Content")!.Transform.Position.y, places.Max(), 0.5f);
        var picture = SceneObject.Find("Picture")!.Get<Image>()!.Sprite!.Texture;
        Assert.Equal(festival.content, Road.Text("Content"));
        Assert.All(["SignIn", "Repair", "Exit"], control => Assert.Null(Finger.Reach(control)));

        _road.Press("Notice2");
        _road.Wait(0.1f);
        Assert.Equal(news.content, Road.Text("Content"));
        // The texture held in the local tests as false once it is destroyed, so leaving the notice
        // must also free its picture.
        Assert.False(SceneObject.Find("Picture") || picture);
        var page = SceneObject.Find("Page")!.Get<ScrollView>()!;
        Finger.Turn("Page", new(0, -100));
        _road.Wait(1);
        // 0 is the end of the page and 1 its top. The next notice must start at the top again, not
        // where the last one was left.
        Assert.Equal(0, page.VerticalNormalizedPosition, 0.01);
        _road.Press("Notice3");
        _road.Wait(0.1f);
        Assert.Equal(1, page.VerticalNormalizedPosition, 0.01);

        Finger.Key(KeyCode.Escape);
        _road.Until(() => Road.IsAtTitle);
        // Without any lists the window must still open, and say that there is nothing.
        KZNetWorkContext.gameAnnouncementList = null;
        KZNetWorkContext.operationAnnouncementList = null;
        _road.Press("Notices");
        Assert.True(SceneObject.Find("None"));
        _road.Press("Close", "Exit");
        Assert.Empty(_road.Errors);
    }

    /// <summary>Graphics whose material was destroyed are drawn in magenta, those whose texture was destroyed in white.</summary>
    [Theory]
    [InlineData("SignIn Enter Account SignOut")]
    [InlineData("Repair Confirm")]
    public void No_frame_on_the_way_back_to_the_title_shows_what_the_old_scripts_left(string controls)
    {
        // The frames are judged by their pixels, so the game has to be drawn; a small screen keeps
        // the capture of each frame cheap.
        _road.Dispose();
        _road = new(sample, "nothing", Display.OffScreen) { Height = 180 };
        _road.Start().ToTitle();
        _road.Wait(1);
        // Tests as false once the old canvas is destroyed, which tells the new title from the old
        // one.
        var old = SceneObject.Find("UICanvas");
        var presses = controls.Split(' ');
        _road.Press(presses[..^1]);
        _road.Until(() => Finger.Reach(presses[^1]) is not null);
        var finger = Finger;
        // The last control is pressed by hand, so that the wait below looks at the frames from the
        // release on.
        finger.Press(presses[^1]);
        finger.Release();
        _road.Until(() =>
        {
            // Up to 20 pixels are tolerated in a frame. The check sits in the condition so that it
            // runs again before each step.
            Assert.InRange(Screen.Capture().Count(pixel => pixel is { r: > 120, g: < 30, b: > 120 } or { r: 255, g: 255, b: 255 }), 0, 20);
            return !old && Road.IsAtTitle;
        });
        Assert.Equal(["Title"], Screens);
    }
}
