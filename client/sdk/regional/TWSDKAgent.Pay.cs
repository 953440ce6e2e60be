using Engine;
using Engine.Events;
using static AndroidBridge;

public sealed partial class TWSDKAgent
{
    /// <summary>
    /// Starts a payment in the store, which knows price, name and description itself. Unless it succeeds, the scripts'
    /// <c>SystemManager.GooglePayFail</c> is called.
    /// </summary>
    public void Pay(string? orderNum, double price, string? productId, int serviceId, string? roleId,
        string? productName, string? productDesc, string? extData)
    {
        Log.Line($"will google pay {orderNum} {price} {productId} {serviceId} {roleId} {productName} {productDesc} {extData} ");
        TWSDKCallback.onPaySucceed_Google = static order => Log.Line($"{order} pay success!");
        TWSDKCallback.onPayFailed_Google = static (order, _) => NotPaid($"{order} pay fail!");
        TWSDKCallback.onPayCancelled_Google = static order => NotPaid($"{order} pay cancel!");
        TWSDKCallback.onPayUnkown_Google = static (order, _) => NotPaid($"{order} pay unknown!");
        SetCallback();
        Call("Pay_Google", orderNum, productId, serviceId, roleId, TWSDKConfig.paySucUrl, extData);

        static void NotPaid(string line)
        {
            CallScript("SystemManager.GooglePayFail");
            Log.Line(line);
        }
    }

    /// <summary>The list is delivered to <see cref="TWSDKCallback.onRequestIapList"/>.</summary>
    public void RequestIapProductList(string? iapList)
    {
        Log.Line($"---_Android_Pay_RequestList---{iapList}");
        Call("GetIapProductList", iapList, new TWSDKIapProductRequestCallback());
    }

    /// <summary>A payment through the operator itself. Not offered to scripts.</summary>
    internal void _Android_Pay_TW(string? productId, string? productTitle, string? orderId, int serverId, string? roleId,
        string? goodsType, string? ext, EventAction<string?>? onPaySuccess, EventAction? onPayFail, EventAction? onPayCancel)
    {
        TWSDKCallback.onPaySuccess_TW = onPaySuccess;
        TWSDKCallback.onPayFail_TW = onPayFail;
        TWSDKCallback.onPayCancel_TW = onPayCancel;
        SetCallback();
        Call("Pay_TW", productId, orderId, serverId, roleId, goodsType, ext);
    }
}
