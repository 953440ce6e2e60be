/*
 * Checks how answers from the platform SDK travel through HubSDKAgent and the HubSDKCB proxies to
 * the callback slots of HubSDKCallback, which scripts fill. Scripts put a note function in a slot,
 * and game.Heard then lists the calls as name(arguments), separated by spaces. Answers from the
 * Java side and messages to the agent's object wait for the next frame, while messages about live
 * streams arrive at once. The remaining tests cover whole sign-in and payment runs, script
 * restarts and what may appear in the log.
 */
using System;
using System.Linq;
using Engine;
using KZ;
using Xunit;

namespace Tests;

public class HubSdkAnswerTests
{
    /// <summary>
    /// The order number 'o1' is the part that comes back in PayCallback, so tests look for it
    /// there.
    /// </summary>
    const string Pay = "sdk:Pay('app', 'o1', 6, 3, 10, 'gems', 1, '', '', '', '', '', '', '', '', 'r1', '', '', '')";

    /// <summary>
    /// Builds one Lua assignment for each public field, such as HubSDKCallback.PayCallback = note
    /// 'PayCallback'. Reading the fields by reflection includes new slots without a change here.
    /// </summary>
    static readonly string s_noteEverySlot =
        string.Concat(typeof(HubSDKCallback).GetFields().Select(slot => $"HubSDKCallback.{slot.Name} = note '{slot.Name}' "));

    /// <summary>
    /// The table pairs a Java method with the call that scripts should hear, and an empty text
    /// means that no slot is called. The same method can differ by proxy: onPaySucceed is silent on
    /// CallbackAll but reaches PayCallback through IPayCallback, and a cancelled login carries the
    /// text "cancel" through ILoginCallback alone. The share codes 0 to 4 become 3, 4, 5, 1 and 2,
    /// and -1 becomes 1.
    /// </summary>
    [Fact]
    public void Each_answer_waits_for_the_main_thread_and_reaches_its_callback_in_order()
    {
        using var game = new SdkGame().WithHub();
        game.Eval(s_noteEverySlot);
        JavaProxy all = new HubSDKCB.CallbackAll(), live = new HubSDKCB.LiveSDKCallback(), push = new HubSDKCB.PushSDKCallback();
        JavaProxy init = new HubSDKCB.IInitCallback(), login = new HubSDKCB.ILoginCallback(), logout = new HubSDKCB.ILogoutCallback();
        JavaProxy pay = new HubSDKCB.IPayCallback(), complete = new HubSDKCB.ICompleteCallback(), exit = new HubSDKCB.IExitCallback();
        (JavaProxy To, string Method, object?[] Arguments, string Heard)[] answers =
        [
            (all, "onLoginSucceed", ["u1", "t1"], "LoginCallback(true,u1,t1)"),
            (all, "onLoginFailed", ["why"], "LoginCallback(false,why,)"),
            (all, "onLoginCancelled", [], "LoginCallback(false,,)"),
            (all, "onLogoutSucceed", [], "LogoutCallback(true,)"), (all, "onLogoutFailed", ["why"], "LogoutCallback(false,why)"),
            (all, "onHandleWebAction", ["{}"], "onHandleWebAction({})"),
            (all, "onShareSucceed", [0], "ShareCallback(true,3)"), (all, "onShareSucceed", [1], "ShareCallback(true,4)"),
            (all, "onShareSucceed", [2], "ShareCallback(true,5)"), (all, "onShareSucceed", [3], "ShareCallback(true,1)"),
            (all, "onShareSucceed", [4], "ShareCallback(true,2)"), (all, "onShareSucceed", [-1], "ShareCallback(true,1)"),
            (all, "onAfterLoginFatigueContinue", [], "FatigueContinueCB()"), (all, "onAfterLoginFatigueForbide", [], "FatigueForbideCB()"),
            (all, "onFatigueGetFinished", [1, "m"], "OnFatigueGetCB(1,m)"), (all, "onFatigueSetFinished", [2], "OnFatigueSetCB(2)"),
            (all, "onAgreeUserTeam", [], "AgreeUserTeamCallback()"), (all, "onDisagreeUserTeam", [], "DisagreeUserTeamCallback()"),
            (all, "onBindPhoneFinished", [3, "m"], "OnBindCellphoneCB(3,m)"),
            (all, "onInvokeCommonFinished", [4, "m"], "OnInvokeCommonCB(4,m)"),
            (all, "onGetPerformanceSDKInfo", ["m"], "OnGetPerformanceSDKInfo(m)"),
            (all, "onComplete", [], ""), (all, "onInitSucceed", [], ""), (all, "onInitFailed", ["why"], ""), (all, "onWebClose", [], ""),
            (all, "onPaySucceed", ["o1"], ""), (all, "onPayFailed", ["o1", "why"], ""), (all, "onPayCancelled", ["o1"], ""),
            (all, "onPayUnkown", ["o1", "why"], ""), (all, "onShareCanceled", [1], ""), (all, "onShareFailed", [1], ""),

            (live, "Success", ["m"], "LiveDoStartCallback(true,m)"), (live, "Fail", ["m"], "LiveDoStartCallback(false,m)"),
            (live, "OnRoomList", ["[]"], "LiveRoomListCallback(true,[])"), (live, "OnRoomListFail", ["m"], "LiveRoomListCallback(false,m)"),
            (live, "OnChangeRoom", ["7", "m"], "LiveChangeRoomCallback(true,7,m)"),
            (live, "OnChangeRoomFail", ["7", "m"], "LiveChangeRoomCallback(false,7,m)"),
            (live, "OnChatResult", ["m"], "LiveSendChatResultCallback(true,m)"),
            (live, "OnArtistList", ["[]"], "LiveArtistListCallback(true,[])"),
            (live, "OnArtistListFail", ["m"], "LiveArtistListCallback(false,m)"),
            (live, "OnArtistChange", ["m"], "LiveArtistChange(m)"), (live, "OnArtistOffline", ["m"], "LiveArtistOffline(m)"),
            (live, "OnLivePlayEnd", ["m"], "LivePlayeEnd(m)"), (live, "OnLivePlayError", ["m"], "LivePlayError(m)"),
            (push, "OnOpenSuccess", [], "PushOpenCallback(true,)"), (push, "OnOpenFail", ["m"], "PushOpenCallback(false,m)"),

            (init, "onInitSucceed", [], "InitCallback(true,)"), (init, "onInitFailed", ["why"], "InitCallback(false,why)"),
            (login, "onLoginSucceed", ["u1", "t1"], "LoginCallback(true,u1,t1)"),
            (login, "onLoginFailed", ["why"], "LoginCallback(false,why,)"),
            (login, "onLoginCancelled", [], "LoginCallback(false,cancel,)"),
            (logout, "onLogoutSucceed", [], "LogoutCallback(true,)"), (logout, "onLogoutFailed", ["why"], "LogoutCallback(false,why)"),
            (pay, "onPaySucceed", ["o1"], "PayCallback(true,o1,)"), (pay, "onPayFailed", ["o1", "why"], "PayCallback(false,o1,why)"),
            (pay, "onPayCancelled", ["o1"], "PayCallback(false,o1,)"), (pay, "onPayUnkown", ["o1", "why"], "PayCallback(false,o1,why)"),
            (complete, "onComplete", [], ""), (exit, "onGameHasExitView", [], ""), (exit, "onChannelHasExitView", [], ""),
        ];
        // The answers are sent from the Java thread, so nothing may be heard until a frame runs on
        // the main thread.
        SdkGame.OnJavaThread(() =>
        {
            foreach (var (to, method, arguments, _) in answers) to.Invoke(method, arguments);
        });
        Assert.Equal("", game.Heard);
        game.Game.Step();
        // One frame has to deliver the whole list in the order of sending. Splitting at spaces
        // works because none of the expected calls contains one.
        Assert.Equal(answers.Select(answer => answer.Heard).Where(heard => heard != ""), game.Heard.Split(' '));
        Assert.DoesNotContain(game.Game.Log, line => line.Kind == LogKind.Exception);
    }

    /// <summary>
    /// Parts of a text are separated by a line break, or by ':' for DidBindCellphone. A login needs
    /// two parts and ignores a third. A code that is no number logs an error, which still lets
    /// DidLoginFailed call its slot but stops the fatigue messages. The share codes differ from
    /// those of the Java proxies: 3 becomes 7 here and 1 there.
    /// </summary>
    [Theory]
    [InlineData("DidLoginSucceed", "u7\nt7\nold", "LoginCallback(true,u7,t7)")]
    [InlineData("DidLoginSucceed", "u7", "", "DidLoginSucceed Erroru7")]
    [InlineData("DidLoginFailed", "-1\nwhy", "LoginCallback(false,-1\nwhy,)")]
    [InlineData("DidLoginFailed", "x\nwhy", "LoginCallback(false,x\nwhy,)", "HubSDKAgent: the code 'x' is no number")]
    [InlineData("DidFatigueMsg", "-2\nwhy", "FatigueForbideCB()")]
    [InlineData("DidFatigueMsg", "-1\nwhy", "")]
    [InlineData("DidFatigueMsg", "x\nwhy", "", "HubSDKAgent: the code 'x' is no number")]
    [InlineData("DidFatigueSetMsg", "3", "OnFatigueSetCB(3)")]
    [InlineData("DidFatigueSetMsg", "", "", "HubSDKAgent: the code '' is no number")]
    [InlineData("DidBindCellphone", "0:ok", "OnBindCellphoneCB(0,ok)")]
    [InlineData("DidBindCellphone", "ok", "", "HubSDKAgent: 'ok' should be a code, ':' and a text")]
    [InlineData("DidLogoutSucceed", "m", "LogoutCallback(true,m)")]
    [InlineData("DidPaySucceed", "o1", "PayCallback(true,o1,)")]
    [InlineData("DidPayOrdered", "o1", "PayCallback(false,o1,)")]
    [InlineData("DidPayFailed", "o1", "PayCallback(false,o1,)")]
    [InlineData("DidShareSuccess", "3", "ShareCallback(true,7)")]
    [InlineData("DidShareSuccess", "2", "ShareCallback(true,5)")]
    [InlineData("DidShareFailedNoApplication", "0", "ShareCallback(false,6)")]
    [InlineData("DidShareOtherFailed", "x", "ShareCallback(false,1)")]
    [InlineData("DidWebViewCallback", "{}", "onHandleWebAction({})")]
    [InlineData("DidAgreeUserTeam", "", "AgreeUserTeamCallback()")]
    [InlineData("DidDisagreeUserTeam", "", "DisagreeUserTeamCallback()")]
    [InlineData("DidInitSucceed", "m", "")]
    [InlineData("DidRefreshSDKStatus", "m", "")]
    [InlineData("LogFromIOS", "m", "")]
    public void A_message_to_the_agents_object_reaches_its_callback_in_the_next_frame(
        string message, string text, string heard, string? error = null)
    {
        using var game = new SdkGame().WithHub();
        game.Eval(s_noteEverySlot);
        HubSDKAgent.GetInstance()!.Send(message, text);
        Assert.Equal("", game.Heard);
        game.Game.Step();
        Assert.Equal(heard, game.Heard);
        Assert.Equal(error is null ? [] : [error], game.Errors);
        // A message that calls no slot and reports no error must at least leave its name in the
        // log, which shows that it was received.
        if (heard == "" && error is null) Assert.Contains(message, game.Log);
    }

    [Fact]
    public void Messages_about_live_streams_reach_their_callbacks_at_once()
    {
        using var game = new SdkGame().WithHub();
        // A method fetched with brackets doesn't get its object by itself, so sdk is passed as the
        // first argument, as the colon does in the last two calls.
        game.Eval(s_noteEverySlot + """
            local names = { 'Success', 'Fail', 'OnRoomList', 'OnRoomListFail', 'OnChatResult', 'OnArtistList', 'OnArtistListFail' }
            for _, name in ipairs(names) do sdk['Did' .. name](sdk, 'm') end
            sdk:DidOnChangeRoom('7', 'm')
            sdk:DidOnChangeRoomFail('7', 'm')
            """);
        // No frame is stepped before this, so the calls must have run inside the Did methods
        // themselves.
        Assert.Equal("LiveDoStartCallback(true,m) LiveDoStartCallback(false,m) LiveRoomListCallback(true,m) LiveRoomListCallback(false,m) "
            + "LiveSendChatResultCallback(true,m) LiveArtistListCallback(true,m) LiveArtistListCallback(false,m) "
            + "LiveChangeRoomCallback(true,7,m) LiveChangeRoomCallback(false,7,m)", game.Heard);
    }

    [Fact]
    public void Scripts_sign_in_pay_share_and_sign_out_and_their_callbacks_end_with_them()
    {
        using var game = new SdkGame().WithHub();
        // The login callback is handed over with the call, while payment and sharing report
        // through slots that have to be filled beforehand.
        game.Eval("HubSDKCallback.PayCallback = note 'pay' HubSDKCallback.ShareCallback = note 'share' sdk:Login(note 'login')");
        game.Until(() => game.Heard != "");
        Assert.Equal($"login(true,{HubSDKAgent.GetInstance()!.mUserId},{HubSDKAgent.mLastUserToken})", game.Heard);
        // Emptying the list first makes the wait below end on the payment and not on the login
        // already heard.
        game.Eval($"heard = {{}} {Pay}");
        game.Until(() => game.Heard != "");
        game.Eval("sdk:ShareImgToQQ('a.png', '', '', '') sdk:Logout()");
        game.Until(() => game.Heard.Contains("relogin"));
        // Two more frames give a doubled or late answer time to show up before the list is
        // compared.
        game.Game.Step(2);
        Assert.Equal("pay(true,o1,) share(true,5) relogin()", game.Heard);

        // A fatigue result that arrives without a callback is dropped, also when a script sets one in the same frame.
        game.Eval("sdk:FatigueAfterRoleLogin('u', 3, 'r1')");
        // The empty job gives the Java side its turn, so the fatigue result comes in before the
        // next line sets a callback for it.
        SdkGame.OnJavaThread(static () => { });
        game.Eval("heard = {} HubSDKCallback.FatigueContinueCB = note 'continue'");
        game.Game.Step();
        Assert.Equal("", game.Heard);

        game.Eval("HubSDKAgent.RestartLuaVM()");
        // PayCallback is compared with nil because a delegate's text can't be predicted. The false
        // says that it is still set, while the other three are cleared.
        Assert.Equal("nil, nil, false, nil", game.Eval("""
            return HubSDKCallback.ShareCallback, HubSDKCallback.FatigueContinueCB, HubSDKCallback.PayCallback == nil,
              HubSDKAgent.mLoginCallback
            """));
        game.Eval("sdk:Login(note 'login')");
        // The login is still under way when its state is closed, so its answer must not reach the
        // old note function.
        ScriptGame.Host.ReStart();
        // The id of the first login is cleared, or the wait on the next line would end before the
        // second answer has come.
        HubSDKAgent.TestSetUserId(null);
        game.Until(() => HubSDKAgent.mLastUserID is not null);
        // The slot still holds a delegate made from a function of the closed state. Calling it
        // must do nothing, neither throw nor be heard.
        HubSDKCallback.PayCallback!(true, "o2", "");
        game.Game.Step(2);
        Assert.Equal("", game.Heard);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_restart_of_the_scripts_clears_some_callbacks()
    {
        using var game = new SdkGame().WithHub();
        game.Eval(s_noteEverySlot);
        HubSDKAgent.RestartLuaVM();
        // With each slot filled beforehand, the ones that are null now are those that RestartLuaVM
        // has cleared.
        var cleared = typeof(HubSDKCallback).GetFields().Where(slot => slot.GetValue(null) is null).Select(slot => slot.Name);
        // The names are sorted by character code, which puts onHandleWebAction last because small
        // letters follow capitals. LoginCallback, PayCallback and the live and push slots aren't
        // in the list, so they outlast the restart.
        Assert.Equal(
            "AgreeUserTeamCallback DisagreeUserTeamCallback FatigueContinueCB FatigueForbideCB OnBindCellphoneCB OnFatigueGetCB "
            + "OnFatigueSetCB OnGetPerformanceSDKInfo OnInvokeCommonCB ShareCallback onHandleWebAction",
            string.Join(' ', cleared.Order(StringComparer.Ordinal)));
    }

    /// <summary>
    /// The switches make the simulated operator refuse or cancel. A refused login brings the
    /// operator's words and a cancelled one an empty text, but a failed and a cancelled payment
    /// sound the same to scripts: false and the order number.
    /// </summary>
    [Theory]
    [InlineData("login-fails", "sdk:Login(note 'login')", "login(false,The operator has refused this account,)")]
    [InlineData("login-cancels", "sdk:Login(note 'login')", "login(false,,)")]
    [InlineData("pay=fail", Pay, "PayCallback(false,o1,)")]
    [InlineData("pay=cancel", Pay, "PayCallback(false,o1,)")]
    public void The_scripts_hear_what_the_operator_says(string switches, string operation, string heard)
    {
        using var game = new SdkGame(switches).WithHub();
        // The slot is filled before the operation starts, so the answer can't come too early for
        // it. Login rows are heard through the function passed to Login instead.
        game.Eval($"HubSDKCallback.PayCallback = note 'PayCallback' {operation}");
        game.Until(() => game.Heard != "");
        Assert.Equal(heard, game.Heard);
    }

    [Fact]
    public void No_key_and_no_token_reaches_the_log()
    {
        using var game = new SdkGame().WithHub();
        game.Eval("sdk:Login()");
        game.Until(() => HubSDKAgent.mLastUserToken is not null);
        // The token of a real login is kept, so that the log can be searched for it after it has
        // gone through several ways of logging.
        var token = HubSDKAgent.mLastUserToken!;
        HubSDKAgent.GetInstance()!.isOpenLog = true;
        // The token goes in as the second line of a login message and inside the query of a web
        // address that three methods log. The Java answer below adds one more way.
        game.Eval("""
            local page = 'https://help.test/me?token=' .. HubSDKAgent.mLastUserToken
            sdk:DidLoginSucceed('u7\n' .. HubSDKAgent.mLastUserToken)
            sdk:ShowWebViewWithUrl(page) sdk:SubmitResUpdate(2, 1, page, '', '') sdk:LogURLEvent('get', page, false, 0)
            """);
        SdkGame.OnJavaThread(() => new HubSDKCB.ILoginCallback().Invoke("onLoginSucceed", "u8", token));
        game.Game.Step();
        // A token is replaced by ***, and an address is cut before its query. The line breaks and
        // the closing tag are part of the expected texts, as they prove that nothing follows the
        // address.
        string[] lines =
        [
            "onLoginSucceed u8 ***", "DidLoginSucceedu7\n***", "----------OpenURL in Android--------- https://help.test/me\n",
            "DotEvent, SubmitResUpdate: Update, Begin,https://help.test/me\n",
            "<color=yellow>------LogEvent----get    url  https://help.test/me</color>",
        ];
        // These lines must be present, or the two checks below would also pass when nothing had
        // been logged.
        Assert.All(lines, line => Assert.Contains(line, game.Log));
        Assert.DoesNotContain(token, game.Log);
        Assert.DoesNotContain(SdkGame.Key, game.Log);
    }
}
