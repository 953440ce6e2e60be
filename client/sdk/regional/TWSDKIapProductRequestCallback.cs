using Engine;
using KZ;

/// <summary>Takes the answer to one request for the product list.</summary>
sealed class TWSDKIapProductRequestCallback() : JavaProxy(TWSDKAgent.ProxyClass + "$IAPProductCallback")
{
    public void OnIapList(string? iapList) => MainThreadManager.Run(() =>
    {
        Log.Line($"TWSDKIapProductRequestCallback----OnIapList---{iapList}");
        TWSDKCallback.onRequestIapList?.Invoke(iapList);
    });
}
