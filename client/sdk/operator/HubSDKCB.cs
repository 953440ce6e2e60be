using System;
using Engine;
using KZ;

/// <summary>The objects that the operator SDK answers to, on its own threads. Each answer ends in <see cref="HubSDKCallback"/>.</summary>
static partial class HubSDKCB
{
    const string Sdk = HubSDKAgent.ProxyClass + "$";

    /// <summary>
    /// Takes all answers but those about live streams and push messages. Payments are only logged: the scripts receive them through the
    /// agent's messages.
    /// </summary>
    public sealed class CallbackAll() : JavaProxy(Sdk + nameof(CallbackAll))
    {
        public void onComplete() => Log.Line("onComplete");

        public void onInitSucceed() => Log.Line("onInitSucceed");

        public void onInitFailed(string? first) => Log.Line($"onInitFailed{first}");

        public void onPaySucceed(string? first) => Log.Line($"onPaySucceed {first}");

        public void onPayFailed(string? first, string? second) => Log.Line($"onPayFailed {first}{second}");

        public void onPayCancelled(string? first) => Log.Line($"onPayCancelled {first}");

        public void onPayUnkown(string? first, string? second) => Log.Line($"onPayUnkown {first}{second}");

        public void onWebClose() => Log.Line("ActivitySDK: onWebClose");

        public void onShareCanceled(int msg) => Log.Line($"HubShareSDK: onShareCanceled, msg={msg}");

        public void onShareFailed(int msg) => Log.Line($"HubShareSDK: onShareFailed, msg={msg}");

        public void onLoginSucceed(string? first, string? second)
        {
            Log.Line($"onLoginSucceed {first}***");
            HubSDKCallback.Deliver(() => HubSDKCallback.LoginCallback?.Invoke(true, first, second));
        }

        public void onLoginFailed(string? first)
        {
            Log.Line($"onLoginFailed {first}");
            HubSDKCallback.Deliver(() => HubSDKCallback.LoginCallback?.Invoke(false, first, ""));
        }

        public void onLoginCancelled()
        {
            Log.Line("onLoginCancelled");
            HubSDKCallback.Deliver(static () => HubSDKCallback.LoginCallback?.Invoke(false, "", ""));
        }

        public void onLogoutSucceed()
        {
            Log.Line("onLogoutSucceed");
            HubSDKCallback.Deliver(static () => HubSDKCallback.LogoutCallback?.Invoke(true, ""));
        }

        public void onLogoutFailed(string? first)
        {
            Log.Line($"onLogoutFailed {first}");
            HubSDKCallback.Deliver(() => HubSDKCallback.LogoutCallback?.Invoke(false, first));
        }

        public void onHandleWebAction(string? json)
        {
            Log.Line($"ActivitySDK: onJsAction{json}");
            HubSDKCallback.Deliver(() => HubSDKCallback.onHandleWebAction?.Invoke(json));
        }

        public void onShareSucceed(int msg)
        {
            var platform = msg switch { 0 => 3, 1 => 4, 2 => 5, 4 => 2, _ => 1 };
            Log.Line($"HubShareSDK: onShareSuccess, msg={msg},platform={platform}");
            HubSDKCallback.Deliver(() => HubSDKCallback.ShareCallback?.Invoke(true, platform));
        }

        public void onAfterLoginFatigueContinue() =>
            Post(HubSDKCallback.FatigueContinueCB, static () => HubSDKCallback.FatigueContinueCB?.Invoke());

        public void onAfterLoginFatigueForbide() =>
            Post(HubSDKCallback.FatigueForbideCB, static () => HubSDKCallback.FatigueForbideCB?.Invoke());

        public void onFatigueGetFinished(int status, string? msg) =>
            Post(HubSDKCallback.OnFatigueGetCB, () => HubSDKCallback.OnFatigueGetCB?.Invoke(status, msg));

        public void onFatigueSetFinished(int code) =>
            Post(HubSDKCallback.OnFatigueSetCB, () => HubSDKCallback.OnFatigueSetCB?.Invoke(code));

        public void onAgreeUserTeam() =>
            Post(HubSDKCallback.AgreeUserTeamCallback, static () => HubSDKCallback.AgreeUserTeamCallback?.Invoke());

        public void onDisagreeUserTeam() =>
            Post(HubSDKCallback.DisagreeUserTeamCallback, static () => HubSDKCallback.DisagreeUserTeamCallback?.Invoke());

        public void onBindPhoneFinished(int code, string? msg) =>
            Post(HubSDKCallback.OnBindCellphoneCB, () => HubSDKCallback.OnBindCellphoneCB?.Invoke(code, msg));

        public void onInvokeCommonFinished(int code, string? msg) =>
            Post(HubSDKCallback.OnInvokeCommonCB, () => HubSDKCallback.OnInvokeCommonCB?.Invoke(code, msg));

        public void onGetPerformanceSDKInfo(string? msg) =>
            Post(HubSDKCallback.OnGetPerformanceSDKInfo, () => HubSDKCallback.OnGetPerformanceSDKInfo?.Invoke(msg));

        /// <summary>An answer that nobody waits for when it arrives is dropped.</summary>
        static void Post(Delegate? callback, Action call)
        {
            if (callback is not null) MainThreadManager.Run(call);
        }
    }

    public sealed class PushSDKCallback() : JavaProxy(Sdk + nameof(PushSDKCallback))
    {
        public void OnOpenSuccess()
        {
            Log.Line("push OnOpenSuccess ");
            HubSDKCallback.Deliver(static () => HubSDKCallback.PushOpenCallback?.Invoke(true, ""));
        }

        public void OnOpenFail(string? message)
        {
            Log.Line($"push OnOpenFail {message}");
            HubSDKCallback.Deliver(() => HubSDKCallback.PushOpenCallback?.Invoke(false, message));
        }
    }
}
