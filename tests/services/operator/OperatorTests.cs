/*
 * Runs snippets of script against the SDK and follows each call down to the operator's service and
 * back to the script's callbacks. SdkGame joins the game, the phone and the local services:
 * switches make the service fail or hold back, Eval runs a snippet, and Heard collects the
 * callbacks in the form "name(arguments)", separated by spaces. Answers arrive over later steps of
 * the game, so the tests wait with Until before they compare. Other tests speak to the service
 * directly or use the phone's Java classes without it.
 */
using System;
using System.Collections.Generic;
using System.Diagnostics;
using System.Linq;
using System.Net.Http;
using System.Text;
using System.Threading;
using System.Threading.Tasks;
using Engine;
using Services;
using Xunit;

namespace Tests;

/// <summary>Calls the SDK from scripts: through its agent and the stand-in for its library to the operator's service, and back.</summary>
public class OperatorTests
{
    /// <summary>
    /// These are script snippets; note 'login' makes a callback that adds its arguments to Heard
    /// under that name.
    /// </summary>
    const string SignIn = "sdk:Login(note 'login')", Pay = "sdk:Pay('o1', 1, 'gems', 3, 'r1', '', '', '')";

    /// <summary>
    /// A row gives the service's switches, the script to run, a log text to wait for and what the
    /// callbacks must have heard. Where SystemManager is nil, the failed payment is logged but no
    /// callback is heard.
    /// </summary>
    [Theory]
    [InlineData("init-fails", "", "TWSDK Init Fail: The operator", "")]
    [InlineData("login-fails", SignIn, "TWSDK Login Failed! Callback!!!", "login(false,,)")]
    [InlineData("login-cancels", SignIn, "TWSDK Login Cancelled! Callback!!!", "login(false,,)")]
    [InlineData("", Pay, "o1 pay success!", "")]
    [InlineData("pay=fail", Pay, "o1 pay fail!", "payFail()")]
    [InlineData("pay=cancel", Pay, "o1 pay cancel!", "payFail()")]
    [InlineData("pay=unknown", Pay, "o1 pay unknown!", "payFail()")]
    [InlineData("pay=fail", "SystemManager = nil " + Pay, "o1 pay fail!", "")]
    [InlineData("", "TWSDKCallback.onRequestIapList = note 'list' sdk:RequestIapProductList('a,b')", "----OnIapList---a,b", "list(a,b)")]
    [InlineData("", "TWSDKCallback.ShareCallback = function(...) note 'share' (...) print 'shared' end sdk:Share(1, 1, '', '', '', '')",
        "shared", "share(true,1)")]
    public void The_scripts_hear_what_the_switches_say(string switches, string operation, string logged, string heard)
    {
        using var game = new SdkGame(switches);
        game.Game.Step();
        game.Eval(operation);
        game.Until(() => game.Log.Contains(logged));
        // Two more steps give a callback that follows the log text time to arrive, and one too
        // many time to show.
        game.Game.Step(2);
        Assert.Equal(heard, game.Heard);
    }

    [Fact]
    public void A_device_keeps_its_user_through_a_sign_out_and_with_other_services()
    {
        using var game = new SdkGame().Initialised();
        game.Eval(SignIn);
        game.Until(() => game.Heard != "");
        var user = game.Agent.mUserId;
        var token = game.Agent.mToken;
        var device = SystemInfo.DeviceId;
        // Two sign-outs follow each other, but only one relogin() may be heard. The steps below
        // come before the comparison, so that a second one would show.
        game.Eval("sdk:LoginGame('r1', 'Mei', 3, 'Willow', '12', '2') sdk:Logout() sdk:Logout()");
        SdkGame.OnJavaThread(() => { });
        game.Game.Step(3);
        Assert.Equal($"login(true,{user},{token}) relogin()", game.Heard);
        Assert.Contains("TW SDK Login Game Success", game.Log);
        Assert.Equal((user, token), (game.Agent.mUserId, game.Agent.mToken));

        // A second service on the same folder must know the device again: it gives the same user
        // but a new token. The empty text in the list below proves that none of the values is
        // empty.
        using var other = LocalServices.Start(game.Game.Folder);
        Certificates.Pin(other.CertificatePem);
        using var link = new OperatorLink(other.Address);
        var again = LoginOf(device);
        var stranger = LoginOf("another device");
        Assert.Equal(user, again.UserId);
        Assert.Distinct([token, again.Token, user, stranger.UserId, ""]);

        OperatorAnswer LoginOf(string id) => link.Ask("login", new LoginRequest(id)).Result;
    }

    [Fact]
    public void A_held_initialisation_is_asked_for_until_it_is_answered_and_keeps_no_event_waiting()
    {
        var clock = Stopwatch.StartNew();
        using var game = new SdkGame("init-never");
        // Such a short hold makes the service give up each request soon, so that the repeated
        // asking can be seen without a long wait.
        game.Services.Operator.LongestHold = TimeSpan.FromMilliseconds(10);
        game.Game.Step();
        // The events alternate between a short form and a full one with text beyond ASCII: 0 gives
        // ResDecEvent "0", and 1 gives ResReqEvent with the address "灯1".
        UpdateEvent[] events = [.. Enumerable.Range(0, 300).Select(i => i % 2 == 0
            ? new UpdateEvent("ResDecEvent", $"{i}")
            : new("ResReqEvent", "Error", $"灯{i}", "c", "m"))];
        foreach (var one in events) game.Agent.LogUrlEvent(one.Type, one.State, one.Url, one.ErrorCode, one.ErrorMessage);
        game.Until(() => game.Services.Operator.Events.Count == events.Length
            && game.Services.Served.Count(exchange => exchange.Path == "/operator/init") > 2);
        // More than two requests means at least three. At no more than one a second the third
        // comes after two seconds or later, and 1.9 leaves some room for the clock.
        Assert.True(clock.Elapsed.TotalSeconds > 1.9, "It is asked more than once a second");
        Assert.Equal(events, game.Services.Operator.Events);
        Assert.False(TWSDKAgent.mIsCallBackInitState);

        // With the switch gone, the repeated asking gets its answer, so the game is initialised
        // without a restart.
        game.Services.Switches = new();
        game.Initialised();
        Assert.Empty(game.Errors);
    }

    [Theory]
    [InlineData("", "no web address")]
    [InlineData("http://127.0.0.1:1/", "refused")]
    [InlineData("http://operator.test/", "AllowPlainHttp")]
    [InlineData("silent", "no answer within")]
    [InlineData("HTTP/1.1 503 Busy\r\n\r\n", "503")]
    [InlineData("HTTP/1.1 200 OK\r\n\r\n<html>", "invalid")]
    [InlineData("HTTP/1.1 200 OK\r\n\r\n{}", "outcome")]
    public void A_service_that_is_no_use_gives_the_failure_answers(string addressOrAnswer, string reason)
    {
        var isSilent = addressOrAnswer == "silent";
        using var server = new ScriptedServer((_, stream, stop) =>
            isSilent ? Task.Delay(Timeout.Infinite, stop) : stream.WriteAsync(Encoding.UTF8.GetBytes(addressOrAnswer), stop).AsTask());
        using var game = new SdkGame(address: isSilent || addressOrAnswer.StartsWith("HTTP") ? server.Address : addressOrAnswer);
        if (isSilent) game.Phone.Link.Patience = TimeSpan.FromMilliseconds(50);
        game.Game.Step();
        game.Eval($"sdk:LogUrlEvent('ResDecEvent', 'Begin') {SignIn} {Pay}");
        // Heard splits into two parts once both callbacks have come. They are sorted before the
        // comparison, as either may come first.
        game.Until(() => game.Heard.Split(' ').Length == 2 && game.Log.Contains("Init Fail"));

        Assert.Equal(["login(false,,)", "payFail()"], game.Heard.Split(' ').Order());
        // The start, the event, the sign-in and the payment all meet the same useless service, but
        // just one error may be logged.
        Assert.Contains(reason, Assert.Single(game.Errors), StringComparison.OrdinalIgnoreCase);
        Assert.False(TWSDKAgent.mIsCallBackInitState);
    }

    [Theory]
    [InlineData("login", "{", 400)]
    [InlineData("login", "{}", 400)]
    [InlineData("event", "[null]", 400)]
    [InlineData("refund", "{}", 404)]
    public void A_request_that_makes_no_sense_is_refused(string call, string body, int status)
    {
        using var game = new SdkGame();
        var address = $"{game.Services.Address}operator/{call}";
        using var response = Http.Client.Send(new(HttpMethod.Post, address) { Content = new StringContent(body) });
        Assert.Equal(status, (int)response.StatusCode);
    }

    [Fact]
    public void The_phone_knows_the_installed_apps_and_hands_a_store_page_to_the_system()
    {
        const string page = "market://details?id=game";
        using var game = new SdkGame("installed=shop");
        var packages = AndroidBridge.AndroidCall<JavaObject>("getPackageManager")!;
        Assert.NotNull(packages.Call<JavaObject>("getPackageInfo", "shop", 0));
        Assert.Throws<JavaException>(() => packages.Call("getPackageInfo", "other", 0));

        var intent = new JavaObject("android.content.Intent", new JavaClass("android.content.Intent").GetStatic<string>("ACTION_VIEW"));
        intent.Call("setData", new JavaClass("android.net.Uri").CallStatic<JavaObject>("parse", page));
        intent.Call("setPackage", "shop");
        List<string> opened = [];
        Application.LinkSchemes.Add("market");
        // The opener succeeds on its first call and fails on the second, so the same intent is
        // first handed over and then reported as an error.
        Application.AddressOpener = address =>
        {
            opened.Add(address);
            return opened.Count == 1;
        };
        AndroidBridge.AndroidCall("startActivity", intent);
        Assert.Equal([page], opened);
        Assert.Equal([("shop", page)], game.Phone.StorePages);
        Assert.Empty(game.Errors);

        AndroidBridge.AndroidCall("startActivity", intent);
        Assert.Contains("no activity was found", Assert.Single(game.Errors));
    }
}
