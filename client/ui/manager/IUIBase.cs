using Engine;

namespace KZ;

/// <summary>
/// Base of the screens that the <see cref="UIManager"/> opens. Their templates are stored inactive, so that
/// <see cref="uiType"/> and the parameter are set before the first hook runs.
/// </summary>
public class IUIBase : UIBaseView, UILongTouchDelegate
{
    protected UIParameter? m_Parameter;

    public UITypes uiType { get; set; }

    /// <summary>True while the screen's object is active.</summary>
    public bool IsShowed { get; private set; }

    /// <summary>True once the screen's object has been destroyed.</summary>
    public bool IsCleared { get; private set; }

    public void SetParameter(UIParameter? parameter) => m_Parameter = parameter;

    /// <summary>Closes this screen at the manager's next tick.</summary>
    public void CloseMe() => _ = new UICmd { opCode = UICmd.Close, t = uiType, Screen = this };

    public virtual void OnLongTouchStart(SceneObject go) { }
    public virtual void OnLongTouchStop(SceneObject go) { }
    public virtual void OnShow() { }
    public virtual void OnHide() { }

    /// <summary>Called at each tick of the manager while the screen is shown.</summary>
    public virtual void OnTick(float dt) { }

    public virtual void OnClear() { }

    protected override void EnableStep()
    {
        IsShowed = true;
        OnShow();
        IsCleared = false;
    }

    protected override void DisableStep()
    {
        IsShowed = false;
        OnHide();
    }

    protected override void DestroyStep()
    {
        IsCleared = true;
        OnClear();
    }
}
