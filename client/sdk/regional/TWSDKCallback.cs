using System.Globalization;
using Engine;
using Engine.Events;

/// <summary>
/// Who hears the regional SDK's answers, always on the main thread. A slot is read when its answer is run, and an empty one is
/// skipped. What a script has put here stays after a restart of the scripts, and does nothing.
/// </summary>
public static class TWSDKCallback
{
    public static EventAction? onComplete, onInitSucceed, onLoginCancelled, onLogoutSucceed, onPayFail_TW, onPayCancel_TW;

    /// <summary>Gets the SDK's message.</summary>
    public static EventAction<string?>? onInitFailed, onLoginFailed, onLogoutFailed;

    /// <summary>Gets user id and token.</summary>
    public static EventAction<string?, string?>? onLoginSucceed;

    /// <summary>Gets the order id.</summary>
    public static EventAction<string?>? onPaySucceed_Google, onPayCancelled_Google, onPaySuccess_TW;

    /// <summary>Gets order id and message.</summary>
    public static EventAction<string?, string?>? onPayFailed_Google, onPayUnkown_Google;

    /// <summary>Gets the product list, in the SDK's own form.</summary>
    public static EventAction<string?>? onRequestIapList;

    /// <summary>Gets success and platform.</summary>
    public static EventAction<bool, int>? ShareCallback;

    static TWSDKCallback() => Game.Ended += static () =>
    {
        onComplete = onInitSucceed = onLoginCancelled = onLogoutSucceed = onPayFail_TW = onPayCancel_TW = null;
        onInitFailed = onLoginFailed = onLogoutFailed = onPaySucceed_Google = onPayCancelled_Google = onPaySuccess_TW = onRequestIapList = null;
        onLoginSucceed = onPayFailed_Google = onPayUnkown_Google = null;
        ShareCallback = null;
    };

    internal static int SharePlatform(string? text)
    {
        if (!int.TryParse(text, CultureInfo.InvariantCulture, out var platform)) Log.Warning($"TWSDK share platform '{text}' is no number: 0 is reported");
        return platform;
    }
}
