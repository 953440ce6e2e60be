/*
 * Carries the regional SDK's answers over to the callbacks that TWSDKAgent sets before its
 * requests. SetCallback hands a new instance to the Java side each time; the class has no fields
 * of its own, so any instance can take an answer.
 */
using Engine;
using KZ;

/// <summary>Called by the regional SDK on its own threads. Each method posts its <see cref="TWSDKCallback"/> to the main thread.</summary>
sealed class TWSDKCallbackStruct() : JavaProxy(TWSDKAgent.ProxyClass + "$CallbackStruct")
{
    public void onComplete() => MainThreadManager.Run(() => TWSDKCallback.onComplete?.Invoke());

    public void onInitSucceed() => MainThreadManager.Run(() => TWSDKCallback.onInitSucceed?.Invoke());

    /// <summary>
    /// Posting matters here: InitAPI sets _isInitedAPI to true at its end, which would overwrite
    /// the false of a refusal handled while InitAPI was still running.
    /// </summary>
    public void onInitFailed(string? msg) => MainThreadManager.Run(() => TWSDKCallback.onInitFailed?.Invoke(msg));

    public void onLoginSucceed(string? userId, string? token) =>
        MainThreadManager.Run(() => TWSDKCallback.onLoginSucceed?.Invoke(userId, token));

    public void onLoginFailed(string? msg) => MainThreadManager.Run(() => TWSDKCallback.onLoginFailed?.Invoke(msg));

    public void onLoginCancelled() => MainThreadManager.Run(() => TWSDKCallback.onLoginCancelled?.Invoke());

    /// <summary>
    /// The agent's callback sets the same flag as the message DidLogoutSucceed.
    /// </summary>
    public void onLogoutSucceed() => MainThreadManager.Run(() => TWSDKCallback.onLogoutSucceed?.Invoke());

    public void onLogoutFailed(string? msg) => MainThreadManager.Run(() => TWSDKCallback.onLogoutFailed?.Invoke(msg));

    public void onPaySucceed_Google(string? commonOrderId) =>
        MainThreadManager.Run(() => TWSDKCallback.onPaySucceed_Google?.Invoke(commonOrderId));

    public void onPayFailed_Google(string? commonOrderId, string? msg) =>
        MainThreadManager.Run(() => TWSDKCallback.onPayFailed_Google?.Invoke(commonOrderId, msg));

    public void onPayCancelled_Google(string? commonOrderId) =>
        MainThreadManager.Run(() => TWSDKCallback.onPayCancelled_Google?.Invoke(commonOrderId));

    public void onPayUnkown_Google(string? commonOrderId, string? msg) =>
        MainThreadManager.Run(() => TWSDKCallback.onPayUnkown_Google?.Invoke(commonOrderId, msg));

    /// <summary>
    /// The message DidPaySucceed invokes the same callback.
    /// </summary>
    public void onPaySuccess_TW(string? commonOrderId) =>
        MainThreadManager.Run(() => TWSDKCallback.onPaySuccess_TW?.Invoke(commonOrderId));

    public void onPayFail_TW() => MainThreadManager.Run(() => TWSDKCallback.onPayFail_TW?.Invoke());

    public void onPayCancel_TW() => MainThreadManager.Run(() => TWSDKCallback.onPayCancel_TW?.Invoke());

    /// <summary>
    /// The platform is parsed only when a callback is set, since ?. skips the arguments too. A "2"
    /// stays 2 here, whereas DidShareSuccess turns it into 6.
    /// </summary>
    public void onShareSucceed(bool isSuc, string? platform) =>
        MainThreadManager.Run(() => TWSDKCallback.ShareCallback?.Invoke(isSuc, TWSDKCallback.SharePlatform(platform)));
}
