using KZ;

/// <summary>The regional SDK's settings: the registration of <see cref="HubSDKConfig"/>, and where payments are reported.</summary>
static class TWSDKConfig
{
    public const string pushAppID = HubSDKConfig.pushAppID;
    public const string iosConfigDev = HubSDKConfig.iosConfigDev;
    public const string iosConfigDevIAP = HubSDKConfig.iosConfigDevIAP;
    public const string iosConfigPrd = HubSDKConfig.iosConfigPrd;

    public static int appID => HubSDKConfig.appID;
    public static string appKey => HubSDKConfig.appKey;
    public static string pushAppKey => HubSDKConfig.pushAppKey;
    public static string appSec => HubSDKConfig.appSec;
    public static string paySucUrl => Deployment.Current.PaymentResult;
}
