/*
 * Checks TWSDKAgent: which Java calls a script operation makes, how its set-up behaves when it is
 * repeated, fails or has no Java side, what reaches the log, and how a screenshot is saved. Tests
 * of script operations use SdkGame, brought to the state they need by Initialised or SignedIn, and
 * read the calls recorded by the phone. The other tests add the agent to a bare TestGame, some
 * with a small Java substitute that fails on demand.
 */
using System;
using System.Collections.Generic;
using System.IO;
using Engine;
using Xunit;

namespace Tests;

public class SdkAgentTests
{
    /// <summary>
    /// Set is the call that hands the callback object to Java. In the table below it comes again
    /// before Login, LoginGame and Pay. Role holds nine values and is pasted into both the Lua code
    /// and the expected text.
    /// </summary>
    const string Set = "SetCallback(TWSDKCallbackStruct)", Role = "'r1','Mei','12',3,'Willow','50','guild','2','1700'";

    /// <summary>
    /// The agent is signed in, so the operations that ask IsHasLogin first go on to their real
    /// call. Pay does not pass the price 0.99 on, but adds the payment address from the deployment
    /// settings. 'gate.test:9000' is split into host and port, while a failed login with
    /// 'gate.test' sends two empty texts. LogEventWithParam skips the name 1, which is no text, and
    /// lets the last of two equal names win, so { 1, 'a', 'a' } with 'x', 'y', 'z' gives {a=z}.
    /// </summary>
    [Theory]
    [InlineData("sdk:Login(print)", $"{Set} Login()")]
    [InlineData("sdk:LoginGame('r1', 'Mei', 3, 'Willow', '12', '2')", $"IsHasLogin() {Set} LoginGame('r1','Mei',3,'Willow','12','2')")]
    [InlineData("sdk:Logout()", "IsHasLogin() Logout()")]
    [InlineData("sdk:EnterUserCenter(true)", "IsHasLogin() EnterUserCenter()")]
    [InlineData("sdk:Pay('o1', 0.99, 'gems', 3, 'r1', 'Gems', 'A handful', 'x')",
        $"{Set} Pay_Google('o1','gems',3,'r1','https://pay.test/','x')")]
    [InlineData("sdk:RequestIapProductList('a,b')", "GetIapProductList('a,b',TWSDKIapProductRequestCallback)")]
    [InlineData("sdk:Share(1, 2, 'a.png', 'title', nil, 'link')", "Share(1,2,'a.png','title',null,'link')")]
    [InlineData("""
        sdk:ShowBindView()
        sdk:ShowCustomServiceView()
        TWSDKAgent.RestartGame()
        """, "StartBindAccount() EnterCustomService() RestartGame()")]
    [InlineData("sdk:ShowWebViewWithUrl('https://help.test/?t=1', true)", "ShowWebViewWithUrl('https://help.test/?t=1',True)")]
    [InlineData("assert(sdk:GetUDID() == Engine.SystemInfo.DeviceId and sdk:GetUserInfo():find(sdk.mUserId))",
        "GetDeviceID() GetUserInfo()")]
    [InlineData("assert(sdk:GetCPU() ~= '' and sdk:GetMediaID() > 0)", "GetCPU() GetMediaID()")]
    [InlineData("sdk:LogSwitch(false) sdk:LogSwitch(true)", "ShowLogEnable()")]
    [InlineData("""
        for _, t in ipairs { 'ResReqEvent', 'UpdateAssetEvent', 'GetServerListEvent', 'ResDecEvent', 'Logout' } do
          sdk:LogUrlEvent(t, 'Error', 'u', 'c', 'm')
        end
        """,
        "ResReqEvent('Error','u','c','m') UpdateAssetEvent('Error','u','c','m') GetServerListEvent('Error','u','c','m') "
        + "ResDecEvent('Error')")]
    [InlineData("sdk:LogEvent('won', { stage = '4' })", "LogEvent('won',{stage=4}) LogEventAD('won',{stage=4})")]
    [InlineData("sdk:LogNoParamEvent('won')", "LogEvent('won',{}) LogEventAD('won',{})")]
    [InlineData("sdk:LogEventWithParam('won', { 'b', 'a', 'c' }, { 'x', 5 })",
        "LogEvent('won',{b=x,a=null}) LogEventAD('won',{b=x,a=null})")]
    [InlineData("sdk:LogEventWithParam('won', { 1, 'a', 'a' }, { 'x', 'y', 'z' })", "LogEvent('won',{a=z}) LogEventAD('won',{a=z})")]
    [InlineData("sdk:LogEventWithParam('won', { 'a' }, nil)", "LogEvent('won',{}) LogEventAD('won',{})")]
    [InlineData($"sdk:SubmitLoginInfo(true, 'gate.test:9000', 'c', 'm', {Role})",
        $"PrepareSubmitUserInfo({Role}) SubmitLoginInfo(True,'gate.test','9000','c','m')")]
    [InlineData($"sdk:SubmitLoginInfo(false, 'gate.test', 'c', 'm', {Role})",
        $"PrepareSubmitUserInfo({Role}) SubmitLoginInfo(False,'','','c','m')")]
    [InlineData($"sdk:SubmitUserInfo('up', {Role}, nil, 'u') sdk:SubmitUserInfo('in', {Role}, {{}}, 'u')",
        $"DirectSubmitUserInfo('up',{Role}) DirectSubmitUserInfo('in',{Role})")]
    [InlineData($"sdk:SubmitUserInfo('up', {Role}, {{ power = '9' }}, 'u')",
        $"PrepareSubmitUserInfo({Role}) PrepareSubmitUserInfoExtend(0,'power','9') ConfirmSubmitUserInfo('up')")]
    [InlineData("""
        sdk:Login()
        sdk:SubmitResUpdate(1, 2, 'u', 'c', 'm')
        sdk:WMPoint('a', '{}')
        assert(not sdk:GetUserID() and not sdk:GetToken())
        """, "")]
    [InlineData("assert(not pcall(sdk.LogEvent, sdk, 'won', { stage = 4 }) and not pcall(sdk.LogEvent, sdk, 'won', { 'a' }))", "")]
    public void An_operation_of_the_scripts_becomes_its_Java_calls(string operation, string calls)
    {
        using var game = new SdkGame().SignedIn();
        // Drops the calls of set-up and sign-in. SdkGame.Callback searches this list for
        // SetCallback, so it cannot be used afterwards until an operation sets the callback again.
        game.Phone.Calls.Clear();
        game.Eval(operation);
        // No frame has run since Eval, so the calls must have been made at once, on the thread of
        // the script.
        Assert.Equal(calls, game.Calls);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void The_first_agent_initialises_once_and_what_needs_a_login_waits_for_one()
    {
        using var game = new SdkGame().Initialised();
        // InitAPI has run already and adds no call. Nobody is signed in, so each of the three
        // other operations stops after its question IsHasLogin.
        game.Eval("sdk:InitAPI() sdk:LoginGame('r1', 'Mei', 3, 'Willow', '12', '2') sdk:Logout() sdk:EnterUserCenter(false)");
        Assert.Equal(
            $"{Set} InitSDK(47,'{SdkGame.Key}') InitActivitySDK('47','{SdkGame.Key}',True,[],-1,-1,-1,-1) "
            + "IsHasLogin() IsHasLogin() IsHasLogin()",
            game.Calls);

        new SceneObject().Add<TWSDKAgent>();
        Assert.Same(game.Agent, TWSDKAgent.GetInstance());
        Assert.Equal(["=== TWSDKAgent:Awake error, multi TWSDKAgent exist!"], game.Errors);
    }

    [Fact]
    public void Without_a_Java_side_every_call_gives_its_default()
    {
        using var game = new TestGame();
        // The static call comes before any agent exists and must not throw either.
        TWSDKAgent.RestartGame();
        var agent = new SceneObject().Add<TWSDKAgent>();
        game.Step();
        agent.Logout();
        agent.LogNoParamEvent("won");
        Assert.Equal((null, null, 0, "", false),
            (agent.GetUserInfo(), agent.GetUDID(), agent.GetMediaID(), agent.GetCPU(), AndroidBridge.AndroidCall<bool>("isFinishing")));
        Assert.Contains((LogKind.Error, "@ Android2 SDK hubsdkInit InitAPI failed"), game.Log);
        Assert.DoesNotContain(game.Log, line => line.Kind == LogKind.Exception);
        // This flag is set when Java reports a finished initialisation, which cannot happen here.
        // SdkGame.Initialised waits for it.
        Assert.False(TWSDKAgent.mIsCallBackInitState);
    }

    [Fact]
    public void An_initialisation_that_raises_can_be_run_again()
    {
        using var game = new TestGame();
        var sdk = new BrokenOnce();
        JavaRuntime.Register(TWSDKAgent.ProxyClass, sdk);
        var agent = new SceneObject().Add<TWSDKAgent>();
        Assert.Throws<JavaException>(agent.InitAPI);
        agent.InitAPI();
        // The second try starts again from SetCallback rather than from the step that failed, and
        // InitActivitySDK is reached only after InitSDK has returned.
        Assert.Equal(["SetCallback", "InitSDK", "SetCallback", "InitSDK", "InitActivitySDK"], sdk.Calls);
    }

    [Fact]
    public void No_key_and_no_token_reaches_the_log()
    {
        using var game = new SdkGame().SignedIn();
        var token = game.Agent.mToken!;
        // Puts the token where it could slip into the log: in the query of an address and in the
        // second line of a login message.
        game.Eval("sdk:ShowWebViewWithUrl('https://help.test/me?token=' .. sdk.mToken, true) sdk:DidLoginSucceed('u7\\n' .. sdk.mToken)");
        game.Game.Step();
        // The line break right after the path shows that the whole query was cut off. In the login
        // message the user ID stays readable and the token becomes ***.
        Assert.Contains("----------OpenURL in Android--------- https://help.test/me\n", game.Log);
        Assert.Contains("DidLoginSucceedu7\n***", game.Log);
        Assert.DoesNotContain(token, game.Log);
        Assert.DoesNotContain(SdkGame.Key, game.Log);
    }

    /// <summary>
    /// An empty name and one that leads out of the folder write no file and do not call back.
    /// </summary>
    [Theory]
    [InlineData("shot.png", true)]
    [InlineData("", false)]
    [InlineData("../shot.png", false)]
    public void A_screenshot_is_saved_inside_the_games_folder_before_its_callback(string name, bool isSaved)
    {
        using var game = new TestGame(options => options with { Display = Display.OffScreen, Width = 8, Height = 6 });
        var camera = new SceneObject().Add<Camera>();
        // A camera that clears to red fills the picture without any object in the scene, so one
        // pixel is enough to check it.
        camera.ClearFlags = ClearFlags.Color;
        camera.Background = Color.Red;
        List<int> heard = [];
        new SceneObject().Add<TWSDKAgent>().CaptureScreenshot(name, heard.Add, 4);
        game.Step(5);
        // The files are listed while the callback is still outstanding, which proves the order.
        // The pattern also matches longer names such as shot.png.tmp, so a half-written file would
        // fail the test.
        var files = Directory.GetFiles(game.Folder, "*.png*", SearchOption.AllDirectories);
        Assert.Empty(heard);
        game.Step(15);

        Assert.Equal(isSaved ? [4] : [], heard);
        Assert.Equal(isSaved ? [Path.Combine(Application.PersistentPath, name)] : [], files);
        if (!isSaved) return;
        var picture = new Texture2D(1, 1);
        Assert.True(picture.LoadPicture(File.ReadAllBytes(files[0])));
        // Pixel (7, 5) is the far corner of an 8 by 6 picture, so the picture is neither cut nor
        // shifted.
        Assert.Equal((8, 6, Color.Red), (picture.Width, picture.Height, picture.GetPixel(7, 5)));
    }

    sealed class BrokenOnce : ICatchAll
    {
        public List<string> Calls { get; } = [];

        public object? Invoke(string method, object?[] arguments)
        {
            Calls.Add(method);
            // The pattern fits when the list has exactly two entries, that is at the first
            // InitSDK. The second InitSDK is the fourth entry and succeeds.
            return Calls is [_, "InitSDK"] ? throw new InvalidOperationException("not yet") : null;
        }
    }
}
