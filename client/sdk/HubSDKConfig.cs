using KZ;

/// <summary>The game's registration with the operator. The keys come from the deployment, and scripts can't see this class.</summary>
static class HubSDKConfig
{
    public const string pushAppID = "2931";
    public const string iosConfigDev = "iOS-Official_v3.4.11_1250.config", iosConfigDevIAP = iosConfigDev, iosConfigPrd = iosConfigDev;

    public static int appID => Deployment.Current.OperatorAppId;
    public static string appKey => Deployment.Current.OperatorAppKey;
    public static string pushAppKey => Deployment.Current.OperatorPushKey;
    public static string appSec => Deployment.Current.OperatorAppSecret;
}
