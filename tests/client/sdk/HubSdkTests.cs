/*
 * Drives HubSDKAgent from Lua and from C# and compares the Java calls that reach the phone, as one
 * line of text, with the expected ones. Most tests go through SdkGame.WithHub, which lets the
 * first agent initialise, adds the hub agent, runs its set-up and rebinds "sdk" to it. Two tests
 * use a bare TestGame instead, to see what happens when the Java class is missing or raises. The
 * last test runs a whole signed-in game and checks that no static keeps anything of it.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using KZ;
using Xunit;

namespace Tests;

public class HubSdkTests(SamplePackage sample) : IClassFixture<SamplePackage>
{
    /// <summary>
    /// Role and Order are pasted both into the Lua call and into the expected text. They must
    /// therefore read the same in Lua and in the output of SdkGame: texts in single quotes, numbers
    /// bare, no space after a comma.
    /// </summary>
    const string Role = "'r1','Mei','12',3,'Willow','50','guild','2','1700','gate.test','9000'";
    const string Order = "'app','o1',6,3,10,'gems',1,'Gems','A handful','x','50','2','12','guild','Mei','r1','Willow','us','coins'";

    /// <summary>
    /// An empty second text means that the operation makes no Java call, either because it does
    /// nothing there or because it raises, as LogEventWithParam does for a repeated name or a name
    /// that is no text. Names 'b', 'a', 'c' with values 'x', 5 give {b=x,a=null}: the 5 is no text
    /// and becomes null, and c has no value and is dropped. SubmitUserInfo with nil or an empty
    /// table of extras makes one direct call; with extras it needs prepare, extend and confirm, in
    /// that order.
    /// </summary>
    [Theory]
    [InlineData("sdk:Login() sdk:Login(print) sdk:Logout()", "Login() Login() Logout()")]
    [InlineData("assert(sdk:GetLoginErrorCode() == 0 and sdk:GetLoginErrorString() == '' and sdk:GetLoginCertificationInfo() == '')",
        "GetLoginErrorCode() GetLoginErrorString() _GetLoginCertificationInfo()")]
    [InlineData("sdk:InvokeCommonFunction('f') sdk:ScanZoltCode()",
        "InvokeCommonFunction('f') InvokeCommonFunction('official_startScanCode')")]
    [InlineData("HubSDKAgent.RestartGame() sdk:_RestartGameImpl()", "RestartGame() RestartGame()")]
    [InlineData($"sdk:Pay({Order})", $"Pay({Order})")]
    [InlineData("""
        sdk:FatigueAfterRoleLogin('u', 3, 'r1')
        sdk:SetIsOpenFatigue(true)
        sdk:DoIdentityRealUser('u', 't')
        sdk:DoQueryIdentityRealUser('u')
        """, "AfterRoleLogin('u',3,'r1') SetIsOpenFatigue(True) setCertifyIntent('u','t') getCertifyInfo('u')")]
    [InlineData("""
        sdk:ShowUserBindCellPhone()
        sdk:VerifyPhoneState()
        sdk:DoOpenCompliance()
        sdk:DoOpenUserTerm()
        """, "ShowBindCellphone() VerifyPhoneState() OpenCompliance() OpenUserTerm()")]
    [InlineData("""
        assert(sdk:GetPhoneNumber1() .. sdk:GetPhoneNumber2() .. sdk:GetAccountPhoneNumber() == '')
        assert(sdk:GetIP() == sdk.mDeviceIP and sdk.mDeviceIP)
        """, "GetDevicePhoneNumber() GetDevicePhoneNumber2() GetAccountPhoneNumber() GetDeviceIP()")]
    [InlineData("assert(sdk:LogEvent('won', { stage = '4' })) sdk:LogNoParamEvent('won')", "LogEvent('won',{stage=4}) LogEvent('won',{})")]
    [InlineData("sdk:LogURLEvent('get', 'u', false, 0) sdk:LogURLEvent('get', 'u', true, KZ.Utils.GetTimeStamp() + 1000000)",
        "LogEvent('get',{url=u}) LogEvent('get',{url=u,time=-…})")]
    [InlineData("sdk:LogEventWithParam('won', { 'b', 'a', 'c' }, { 'x', 5 }) sdk:LogEventWithParam('won', {}, nil)",
        "LogEvent('won',{b=x,a=null}) LogEvent('won',{})")]
    [InlineData("""
        assert(not pcall(sdk.LogEventWithParam, sdk, 'won', { 'a', 'a' }, { 'x', 'y' }))
        assert(not pcall(sdk.LogEventWithParam, sdk, 'won', { 1 }, { 'x' }))
        """, "")]
    [InlineData("sdk:LogUserInfoEvent('in', 'u', 'r1', '3', '12', '2')", "LogEvent('in',{uid=u,roleid=r1,serverid=3,level=12,vip=2})")]
    [InlineData($"sdk:SubmitUserInfo('up', {Role}, 'c', 'm', nil) sdk:SubmitUserInfo('in', {Role}, 'c', 'm', {{}})",
        $"DirectSubmitUserInfo('up',{Role},'c','m') DirectSubmitUserInfo('in',{Role},'c','m')")]
    [InlineData($"sdk:SubmitUserInfo('up', {Role}, 'c', 'm', {{ power = '9' }})",
        $"PrepareSubmitUserInfo({Role}) PrepareSubmitUserInfoExtend(9,'power','9') ConfirmSubmitUserInfo('up','c','m')")]
    [InlineData("sdk:SubmitResUpdate(1, 7, 'u', 'c', 'm')", "SubmitResUpdate(1,7,'u','c','m')")]
    [InlineData("sdk:OpenPush() sdk:SubmitPushGameInfo('u', 'r1', 3)", "OpenPush() SubmitPushGameInfo('u','r1',3)")]
    [InlineData("for _, to in ipairs { 'WXM', 'WX', 'QQ', 'QZone', 'WB' } do sdk['ShareImgTo' .. to](sdk, 'a.png', 't', 'd', 'u') end",
        "ShareImgToWXM('a.png','t','d') ShareImgToWX('a.png','t','d') ShareImgToQQ('a.png','t','d','u') "
        + "ShareImgToQZone('a.png','t','d','u') ShareImgToWB('a.png','t','d')")]
    [InlineData("""
        sdk:ShowWebViewWithUrl('https://help.test/?t=1')
        sdk:CloseWebView()
        sdk:CallbackWebResult('{}')
        sdk:InvokeToWebJs('a', '{}')
        sdk:SetActivitySDKUserInfo('r1', 'Mei', '12', '2', '3', 'Willow')
        """,
        "ShowWebViewWithUrl('https://help.test/?t=1') CloseWebView() CallbackWebResult('{}') InvokeToWebJs('a','{}') "
        + "SetActivitySDKUserInfo('r1','Mei','12','2','3','Willow')")]
    [InlineData("""
        sdk:LiveStart()
        sdk:LiveStop()
        sdk:LiveGetRoomList()
        sdk:LiveStartByRoomID('7')
        sdk:LiveSendChat('hi')
        sdk:LiveSendGift('rose')
        sdk:LiveGetArtistSchedule()
        """,
        "LiveStart() LiveStop() LiveGetRoomList() LiveStartByRoomID('7') LiveSendChat('hi') LiveSendGift('rose') LiveGetArtistSchedule()")]
    [InlineData("""
        sdk:CopyToClipboard('hi')
        assert(sdk:PasteFromClipboard() == 'hi')
        sdk:InvokeOPPOGameCenter()
        assert(not sdk:IsTaptapInstalled())
        """, "CopyToClipBoard('l','hi') PasteFromClipBoard() InvokeOPPOGameCenter() IsTaptapInstalled()")]
    [InlineData("assert(sdk:GetLanguageStr() == 'zh' and sdk:GetLanguage2Str() == 'zh_TW' and sdk:GetCurrentRendererThread() > 0)",
        "GetLanguageString() GetLanguageString2() GetCurrentRendererThread()")]
    [InlineData("""
        sdk:InitPerformanceSDK()
        sdk:GetPerformanceSDKInfo()
        sdk:SendMsgToPerformanceSDK('{}')
        """, "InitPerformanceSDK() GetPerformanceSDKInfo() SendMsgToPerformanceSDK('{}')")]
    [InlineData("""
        sdk:SubmitLoginInfo(true, 'a', 'c', 'm')
        sdk:InitGitIAP()
        sdk:InitHubSDKIAP()
        sdk:GetProductAvailable()
        sdk:IAPBuyProduct('a')
        sdk:IAPTestMsg()
        sdk:PopWebViewWithUrl('u')
        sdk:Final()
        """, "")]
    public void An_operation_of_the_scripts_becomes_its_Java_calls(string operation, string calls)
    {
        using var game = new SdkGame().WithHub();
        // WithHub leaves the calls of the hub agent's own set-up in the list, which would
        // otherwise stand before those of the operation.
        game.Phone.Calls.Clear();
        game.Eval(operation);
        game.Game.Step();
        var made = game.Calls;
        // An expected text with '…' leaves out a part that depends on the clock. The time stamp
        // lies 1000000 in the future, so the elapsed time is negative, but its digits vary; the
        // text before and after the mark is compared. Without the mark, Split gives one piece and
        // the whole text must match.
        if (calls.Split('…') is [var first, var last])
        {
            Assert.StartsWith(first, made);
            Assert.EndsWith(last, made);
        }
        else Assert.Equal(calls, made);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void The_agent_starts_the_SDK_once_and_reads_channel_and_device()
    {
        using var game = new SdkGame().WithHub();
        // The set-up has already run inside WithHub, so this second InitAPI must add nothing to
        // the list below. Channel and device are read after GetRunningServiceInfo has been asked.
        game.Eval("sdk:InitAPI()");
        Assert.Equal(
            "SetCallback(CallbackAll) SetLiveSDKCB(LiveSDKCallback) SetPushSDKCB(PushSDKCallback) "
            + "ReadySDK(Services.Activity) SetDebug(False) OpenPush() "
            + $"InitActivitySDK('47','{SdkGame.Key}',True,[],-1,-1,-1,-1) GetRunningServiceInfo(True) "
            + "GetChannelID() GetChannelSubID() GetChannelName() GetBIName() "
            + "GetDeviceID() GetDeviceModel() GetDeviceSys() GetDeviceSystemMemory() GetAppUUID()",
            game.Calls);

        // This object gets no name, so the name "HubSDK" proves that GetInstance still gives the
        // first agent.
        new SceneObject().Add<HubSDKAgent>();
        Assert.Equal("HubSDK", HubSDKAgent.GetInstance()!.Name);
        Assert.Equal(["=== HubSDKAgent:Awake error, multi HubSDKAgent exist!"], game.Errors);
    }

    /// <summary>
    /// On channel 9 some sub-channels add a part of their own: 498 and 661 do, 100 does not. A name
    /// that already ends in an underscore, "Official_", does not get a second one. Channel 57 adds
    /// nothing for the same 498, and an empty channel name keeps the code that was valid before the
    /// agent came.
    /// </summary>
    [Theory]
    [InlineData(9, 100, "Official", "Official_b210628tw_ANDROID")]
    [InlineData(9, 498, "Official_", "Official_TapTap_b210628tw_ANDROID")]
    [InlineData(9, 661, "Official", "Official_HaoYouKuaiBao_b210628tw_ANDROID")]
    [InlineData(57, 498, "Other", "Other_b210628tw_ANDROID")]
    [InlineData(9, 498, "", "TWGP_b210628tw_ANDROID")]
    public void The_builds_internal_code_begins_with_the_channel_once_it_is_known(int channel, int subChannel, string name, string code)
    {
        using var game = new SdkGame();
        // The three values must be set before WithHub, because the agent reads them during its
        // set-up.
        game.Phone.Hub.ChannelId = channel;
        game.Phone.Hub.SubChannelId = subChannel;
        game.Phone.Hub.ChannelName = name;
        Assert.Equal("TWGP_b210628tw_ANDROID", KZBuildVersion.InternalCode);
        game.WithHub();
        Assert.Equal(code, KZBuildVersion.InternalCode);
        // A sub-channel counts on channel 9 alone: for channel 57 the agent reports 0 although the
        // phone says 498.
        Assert.Equal(channel == 9 ? $"true, {subChannel}" : "false, 0", game.Eval("return sdk:IsOfficalChannel(), sdk.mSubChannelID"));
    }

    [Fact]
    public void A_missing_Java_class_gives_defaults()
    {
        using var game = new TestGame();
        Assert.Null(HubSDKAgent.GetInstance());
        // There is no agent at this point, and the static call must get by without one.
        HubSDKAgent.RestartLuaVM();
        var agent = new SceneObject().Add<HubSDKAgent>();
        game.Step();
        Assert.Equal((null, false, 0, ""), (agent.GetIP(), agent.IsTaptapInstalled(), agent.mChannelID, agent.mSubChannelName));
        // The failed set-up shows as one plain error line, and the check below makes sure that no
        // exception was logged beside it.
        Assert.Contains((LogKind.Error, "@ Android2 SDK hubsdkInit InitAPI failed"), game.Log);
        Assert.DoesNotContain(game.Log, line => line.Kind == LogKind.Exception);
    }

    [Fact]
    public void A_set_up_that_raises_can_be_run_again_and_the_phones_services_are_asked_for_once_a_second()
    {
        using var game = new TestGame();
        var sdk = new SlowSdk();
        JavaRuntime.Register(HubSDKAgent.ProxyClass, sdk);
        var agent = new SceneObject().Add<HubSDKAgent>();
        // The very first Java call of the set-up throws. InitAPI must not count as done after
        // that, or the second call would return early and Asked would stay 0.
        Assert.Throws<JavaException>(agent.InitAPI);
        agent.InitAPI();
        Assert.Equal(1, sdk.Asked);
        // The second InitAPI asked once and was told false. These 45 frames are long enough for
        // one more question, but not for two.
        game.Step(45);
        Assert.Equal(2, sdk.Asked);
        // The third answer is true and ends the questions. 200 frames would leave time for several
        // more, so a count of 3 shows that the agent stopped.
        game.Step(200);
        Assert.Equal(3, sdk.Asked);
    }

    /// <summary>
    /// The fixture in sample is created once for the class and is used here alone. The body fills
    /// the statics on purpose, since a static that was not set in the run could not show that it is
    /// forgotten.
    /// </summary>
    [Fact]
    public void No_static_remembers_a_run_with_the_SDK() => Statics.AssertForgottenAfter(sample, static _ =>
    {
        using var game = new SdkGame().WithHub();
        game.Eval("sdk:Login(print) HubSDKCallback.PayCallback = print");
        // The login is answered later, from the Java thread, so frames must run until the static
        // token is there.
        game.Until(() => HubSDKAgent.mLastUserToken is not null);
        NativeUtils.GetCurrentMemoryBytes();
        Assert.NotEmpty(KZBuildVersion.InternalCode);
    });

    /// <summary>Throws at the first call. The phone's services run when they are asked for the third time.</summary>
    sealed class SlowSdk : ICatchAll
    {
        bool _hasFailed;

        public int Asked { get; private set; }

        public object? Invoke(string method, object?[] arguments)
        {
            // The flag is set before the throw, so exactly one call fails and every later one is
            // answered.
            if (!_hasFailed)
            {
                _hasFailed = true;
                throw new InvalidOperationException("not yet");
            }
            // Other methods answer null, for which the agent has to use its defaults.
            return method == "GetRunningServiceInfo" ? ++Asked == 3 : null;
        }
    }
}
