using System.Collections.Generic;
using Engine;
using Engine.UI;

namespace KZ;

/// <summary>The client's own login screen, from which a journey begins. It also connects to the development server.</summary>
public sealed class UILogin : IUIBase
{
    const float LoadedPerSecond = 0.5f;

    /// <summary>A panel for each <see cref="LoginStatus"/>, of which one is active.</summary>
    public SceneObject[] loginStatusUI = [];

    public Slider loadingSlider = null!;
    public Label loadingText = null!;
    public InputField nameField = null!;

    /// <summary>The start button works only while it is on.</summary>
    public Toggle serviceToggle = null!;

    public Label? buildVersionText;

    LoginStatus _status;

    /// <summary>The name that was sent last.</summary>
    string _sNameText = "";

    /// <summary>False again as soon as the movie has ended, so that its end is handled once.</summary>
    bool _isPlayMovie;

    public override void OnTick(float dt)
    {
        base.OnTick(dt);
        if (_status == LoginStatus.Loading) Load(dt);
    }

    public override void OnClear()
    {
        base.OnClear();
        KZSysEventMgr.UnRegEvent(KZSysEventType.USER_INFO_FETECHED, OnNetLogined);
    }

    [Message] public void OnClickLoginBtn() => SetLoginState(LoginStatus.Login);

    [Message]
    public void OnClickStartBtn()
    {
        if (!serviceToggle.Value) return;
        SetLoginState(LoginStatus.PlayMovie);
        if (buildVersionText) buildVersionText.Text = "";
    }

    [Message] public void OnClickMovie() { }

    /// <summary>The player has edited the name.</summary>
    [Message]
    public void OnChangedName()
    {
        if (nameField.Text == _sNameText) return;
        _sNameText = nameField.Text;
        KZMsgFunc.SendSetName(_sNameText);
    }

    [Message]
    public void OnMovieFinish()
    {
        if (!_isPlayMovie) return;
        _isPlayMovie = false;
        GameStateMgr.GoGameState(GameStateId.Level, withLoading: true);
    }

    protected override void OnPreInit()
    {
        base.OnPreInit();
        SetLoginState(LoginStatus.Login);
        GameStateContext.getInstance.IsAppStartFromSceneStart = true;
        KZVeltraNetworkMgr.getInstance.StartNetwork();
        KZSysEventMgr.RegEvent(KZSysEventType.USER_INFO_FETECHED, OnNetLogined);
        if (buildVersionText) buildVersionText.Text = BundleVersionBindings.BundleVersion;
    }

    internal void SetLoginState(LoginStatus status)
    {
        _status = status;
        _isPlayMovie = status == LoginStatus.PlayMovie;
        foreach (var panel in loginStatusUI) panel.SetActive(false);
        loginStatusUI[(int)status].SetActive(true);
    }

    void Load(float dt)
    {
        loadingSlider.Value += dt * LoadedPerSecond;
        loadingText.Text = string.Format(LocalizationHelper.GetLocalDict("_LOGIN_LOADINGFILE"), (int)(loadingSlider.Value * 100));
        if (loadingSlider.Value < 1) return;
        nameField.Text = _sNameText;
        KZMsgFunc.SendLogin();
        SetLoginState(LoginStatus.Login);
    }

    /// <summary>Shows the name that the development server knows.</summary>
    void OnNetLogined(KZSysEventCtx? ctx)
    {
        if (KZVeltraSharedData.getInstance.netProps?.Props?.GetValueOrDefault("name") is { } name) nameField.Text = name;
    }
}
