using Engine;
using Engine.Events;
using static AndroidBridge;

// Login, payment, and what the law asks of a game: real names, playing times, terms.
public sealed partial class HubSDKAgent
{
    /// <param name="callback">Gets success, user id and token, for this and all later logins.</param>
    public void Login(EventAction<bool, string?, string?>? callback)
    {
        mLoginCallback = callback;
        Login();
    }

    public void Login()
    {
        Log.Line("CN SDK Login");
        Log.Warning("@ android SDK Login!");
        Call("Login");
    }

    /// <summary>Once the SDK has answered, the scripts' <c>SceneManager.GotoReloginScene</c> is called.</summary>
    public void Logout() => Call("Logout");

    public int GetLoginErrorCode() => Ask<int>("GetLoginErrorCode");

    public string? GetLoginErrorString() => Ask<string>("GetLoginErrorString");

    public string? GetLoginCertificationInfo() => Ask<string>("_GetLoginCertificationInfo");

    /// <summary>The outcome is delivered to <see cref="HubSDKCallback.PayCallback"/>.</summary>
    public void Pay(string? appName, string? orderNum, int price, int serverId, int exchangeRate, string? productId, int productCount,
        string? productName, string? productDesc, string? ext, string? balance, string? vip, string? lv, string? partyName,
        string? roleName, string? roleId, string? serverName, string? company, string? currencyName) =>
        Call("Pay", appName, orderNum, price, serverId, exchangeRate, productId, productCount,
            productName, productDesc, ext, balance, vip, lv, partyName,
            roleName, roleId, serverName, company, currencyName);

    /// <summary>
    /// Asks whether the role may play on: <see cref="HubSDKCallback.FatigueContinueCB"/> or <see cref="HubSDKCallback.FatigueForbideCB"/>.
    /// </summary>
    public void FatigueAfterRoleLogin(string? userId, int serverId, string? roleId) => Call("AfterRoleLogin", userId, serverId, roleId);

    public void SetIsOpenFatigue(bool val) => Call("SetIsOpenFatigue", val);

    public void DoIdentityRealUser(string? userId, string? token) => Call("setCertifyIntent", userId, token);

    public void DoQueryIdentityRealUser(string? userId) => Call("getCertifyInfo", userId);

    /// <summary>The outcome is delivered to <see cref="HubSDKCallback.OnBindCellphoneCB"/>.</summary>
    public void ShowUserBindCellPhone() => Call("ShowBindCellphone");

    public void VerifyPhoneState() => AndroidCall("VerifyPhoneState");

    public void DoOpenCompliance() => Call("OpenCompliance");

    /// <summary>
    /// Leads to <see cref="HubSDKCallback.AgreeUserTeamCallback"/> or <see cref="HubSDKCallback.DisagreeUserTeamCallback"/>.
    /// </summary>
    public void DoOpenUserTerm() => Call("OpenUserTerm");

    public string? GetPhoneNumber1() => Ask<string>("GetDevicePhoneNumber");

    public string? GetPhoneNumber2() => Ask<string>("GetDevicePhoneNumber2");

    public string? GetAccountPhoneNumber() => Ask<string>("GetAccountPhoneNumber");

    // Scripts may call these on any platform; this one has no such features.
    public void SubmitLoginInfo(bool isSuc, string? ipAndPort, string? errCode, string? errMsg) { }

    public void InitGitIAP() { }

    public void InitHubSDKIAP() { }

    public void GetProductAvailable() { }

    public void IAPBuyProduct(string? s) { }

    public void IAPTestMsg() { }

    public void IAPTestSendString() { }

    public void IAPTestGetString() { }
}
