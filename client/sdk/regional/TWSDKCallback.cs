using System.Globalization;
using Engine;
using Engine.Events;

/// <summary>
/// The callbacks for the regional SDK's answers, always called on the main thread. A callback is looked up when its answer is
/// delivered, and null is skipped. One that a script has set stays here after a restart of the scripts, but does nothing.
/// </summary>
public static class TWSDKCallback
{
    static State s_state = new();

    static TWSDKCallback() => Game.Ended += static () => s_state = new();

    public static EventAction? onComplete { get => s_state.Complete; set => s_state.Complete = value; }
    public static EventAction? onInitSucceed { get => s_state.InitDone; set => s_state.InitDone = value; }
    public static EventAction? onLoginCancelled { get => s_state.LoginCancelled; set => s_state.LoginCancelled = value; }
    public static EventAction? onLogoutSucceed { get => s_state.LogoutDone; set => s_state.LogoutDone = value; }
    public static EventAction? onPayFail_TW { get => s_state.PayFailed; set => s_state.PayFailed = value; }
    public static EventAction? onPayCancel_TW { get => s_state.PayCancelled; set => s_state.PayCancelled = value; }

    // These three get the SDK's message.
    public static EventAction<string?>? onInitFailed { get => s_state.InitFailed; set => s_state.InitFailed = value; }
    public static EventAction<string?>? onLoginFailed { get => s_state.LoginFailed; set => s_state.LoginFailed = value; }
    public static EventAction<string?>? onLogoutFailed { get => s_state.LogoutFailed; set => s_state.LogoutFailed = value; }

    /// <summary>Gets user id and token.</summary>
    public static EventAction<string?, string?>? onLoginSucceed { get => s_state.LoginDone; set => s_state.LoginDone = value; }

    // These three get the order id.
    public static EventAction<string?>? onPaySucceed_Google { get => s_state.StorePaid; set => s_state.StorePaid = value; }
    public static EventAction<string?>? onPayCancelled_Google { get => s_state.StoreCancelled; set => s_state.StoreCancelled = value; }
    public static EventAction<string?>? onPaySuccess_TW { get => s_state.Paid; set => s_state.Paid = value; }

    // These two get the order id and a message.
    public static EventAction<string?, string?>? onPayFailed_Google { get => s_state.StoreFailed; set => s_state.StoreFailed = value; }
    public static EventAction<string?, string?>? onPayUnkown_Google { get => s_state.StoreUnknown; set => s_state.StoreUnknown = value; }

    /// <summary>Gets the product list, in the SDK's own form.</summary>
    public static EventAction<string?>? onRequestIapList { get => s_state.ProductList; set => s_state.ProductList = value; }

    /// <summary>Gets success and platform.</summary>
    public static EventAction<bool, int>? ShareCallback { get => s_state.Shared; set => s_state.Shared = value; }

    internal static int SharePlatform(string? text)
    {
        if (!int.TryParse(text, CultureInfo.InvariantCulture, out var platform))
            Log.Warning($"TWSDK share platform '{text}' is no number: 0 is reported");
        return platform;
    }

    sealed class State
    {
        public EventAction? Complete, InitDone, LoginCancelled, LogoutDone, PayFailed, PayCancelled;
        public EventAction<string?>? InitFailed, LoginFailed, LogoutFailed;
        public EventAction<string?, string?>? LoginDone;
        public EventAction<string?>? StorePaid, StoreCancelled, Paid;
        public EventAction<string?, string?>? StoreFailed, StoreUnknown;
        public EventAction<string?>? ProductList;
        public EventAction<bool, int>? Shared;
    }
}
