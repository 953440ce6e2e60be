using System.Runtime.CompilerServices;
using Engine;

namespace Services;

sealed partial class HubSdk
{
    public void AfterRoleLogin(string? userId, int serverId, string? roleId)
    {
        Record([userId, serverId, roleId]);
        Tell("onAfterLoginFatigueContinue");
    }

    public void setCertifyIntent(string? userId, string? token)
    {
        Record([userId, token]);
        Tell("onFatigueSetFinished", 0);
    }

    public void getCertifyInfo(string? userId)
    {
        Record([userId]);
        Tell("onFatigueGetFinished", 0, "certified");
    }

    public void OpenUserTerm()
    {
        Record([]);
        Tell("onAgreeUserTeam");
    }

    public void ShowBindCellphone()
    {
        Record([]);
        Tell("onBindPhoneFinished", 0, "bound");
    }

    public void InvokeCommonFunction(string? function)
    {
        Record([function]);
        Tell("onInvokeCommonFinished", 0, function);
    }

    public void GetPerformanceSDKInfo()
    {
        Record([]);
        Tell("onGetPerformanceSDKInfo", "{}");
    }

    /// <summary>
    /// The page's script requests from the game whatever it is handed. <see cref="CallbackWebResult"/> gets no answer, or the two would
    /// go on for ever.
    /// </summary>
    public void InvokeToWebJs(string? type, string? json)
    {
        Record([type, json]);
        Tell("onHandleWebAction", json);
    }

    public void CloseWebView()
    {
        Record([]);
        Tell("onWebClose");
    }

    public void LiveStart()
    {
        Record([]);
        Answer(_live, "Success", "started");
    }

    public void LiveStop()
    {
        Record([]);
        Answer(_live, "OnLivePlayEnd", "stopped");
    }

    public void LiveGetRoomList()
    {
        Record([]);
        Answer(_live, "OnRoomList", "[]");
    }

    public void LiveStartByRoomID(string? roomId)
    {
        Record([roomId]);
        Answer(_live, "OnChangeRoom", roomId, "");
    }

    public void LiveSendChat(string? content)
    {
        Record([content]);
        Answer(_live, "OnChatResult", content);
    }

    public void LiveGetArtistSchedule()
    {
        Record([]);
        Answer(_live, "OnArtistList", "[]");
    }

    void Share(int index, object?[] arguments, [CallerMemberName] string method = "")
    {
        Record(arguments, method);
        Tell("onShareSucceed", index);
    }

    void Tell(string method, params object?[] arguments) => Answer(_callback, method, arguments);

    static void Answer(JavaProxy? callback, string method, params object?[] arguments) =>
        JavaRuntime.Answer(() => callback?.Invoke(method, arguments));

    static void Send(string message, string? text) => MainThread.Post(() =>
    {
        var receiver = SceneObject.Find(Receiver);
        if (receiver != null) receiver.Send(message, text);
    });
}
