using Engine;

// The callback interfaces of the SDK's core. The agent registers none of these: CallbackAll receives the same answers.
static partial class HubSDKCB
{
    const string Core = "com.kelm.hubsdk.hubsdkcore.hubsdk.IHubSDKAPICallback$";

    public sealed class IInitCallback() : JavaProxy(Core + nameof(IInitCallback))
    {
        public void onInitSucceed()
        {
            Log.Line("onInitSucceed");
            HubSDKCallback.Deliver(static () => HubSDKCallback.InitCallback?.Invoke(true, ""));
        }

        public void onInitFailed(string? first)
        {
            Log.Error($"onInitFailed {first}");
            HubSDKCallback.Deliver(() => HubSDKCallback.InitCallback?.Invoke(false, first));
        }
    }

    public sealed class ILoginCallback() : JavaProxy(Core + nameof(ILoginCallback))
    {
        public void onLoginSucceed(string? first, string? second)
        {
            Log.Line($"onLoginSucceed {first} ***");
            HubSDKCallback.Deliver(() => HubSDKCallback.LoginCallback?.Invoke(true, first, second));
        }

        public void onLoginFailed(string? first)
        {
            Log.Error($"onLoginFailed {first} ");
            HubSDKCallback.Deliver(() => HubSDKCallback.LoginCallback?.Invoke(false, first, ""));
        }

        public void onLoginCancelled()
        {
            Log.Line("onLoginCancelled");
            HubSDKCallback.Deliver(static () => HubSDKCallback.LoginCallback?.Invoke(false, "cancel", ""));
        }
    }

    public sealed class ILogoutCallback() : JavaProxy(Core + nameof(ILogoutCallback))
    {
        public void onLogoutSucceed()
        {
            Log.Line("onLogoutSucceed");
            HubSDKCallback.Deliver(static () => HubSDKCallback.LogoutCallback?.Invoke(true, ""));
        }

        public void onLogoutFailed(string? first)
        {
            Log.Error($"onLogoutFailed {first} ");
            HubSDKCallback.Deliver(() => HubSDKCallback.LogoutCallback?.Invoke(false, first));
        }
    }

    public sealed class IPayCallback() : JavaProxy(Core + nameof(IPayCallback))
    {
        public void onPaySucceed(string? first)
        {
            Log.Line($"onPaySucceed {first}");
            Deliver(true, first, "");
        }

        public void onPayFailed(string? first, string? second)
        {
            Log.Error($"onPayFailed {first} {second}");
            Deliver(false, first, second);
        }

        public void onPayCancelled(string? first)
        {
            Log.Error($"onPayCancelled {first} ");
            Deliver(false, first, "");
        }

        public void onPayUnkown(string? first, string? second)
        {
            Log.Error($"onPayUnkown {first} {second} ");
            Deliver(false, first, second);
        }

        static void Deliver(bool ok, string? msg, string? detail) =>
            HubSDKCallback.Deliver(() => HubSDKCallback.PayCallback?.Invoke(ok, msg, detail));
    }

    public sealed class ICompleteCallback() : JavaProxy(Core + nameof(ICompleteCallback))
    {
        public void onComplete() => Log.Line("onComplete");
    }

    public sealed class IExitCallback() : JavaProxy(Core + nameof(IExitCallback))
    {
        public void onGameHasExitView() { }

        public void onChannelHasExitView() { }
    }
}
