using Engine;
using Engine.Scenes;
using Engine.UI;

namespace KZ;

/// <summary>
/// One of the game's top-level states. <see cref="OnWillEnterState"/> starts loading its scene. Once that is loaded, the state
/// enters itself in its own <see cref="Tick"/> and gets a canvas.
/// </summary>
public abstract class GameState(GameStateId id)
{
    /// <summary>The number of ticks, counting the one that enters the state, before the state starts to tick the screens.</summary>
    const int TicksBeforeScreens = 2;

    protected bool m_bIsLoadDefaultLevel = true;
    protected internal Canvas? m_pCanvas;

    /// <summary>True once the scene is loaded and the state has been entered.</summary>
    protected internal bool m_bIsLoadedScene;

    AsyncOperation? m_pAsyncLoadProgress;
    int _nUiTickWait = TicksBeforeScreens;

    public GameStateId StateId => id;
    public bool IsAlive => true;

    /// <summary>The name of the state's scene, which also names its canvas.</summary>
    public abstract string defaultLevelName { get; }

    /// <summary>A battle takes place in the level's scene: it loads no scene, and the level is only switched off meanwhile.</summary>
    public virtual bool IsBattleState => false;

    public virtual bool IsFinishLoading => m_bIsLoadedScene;
    public virtual bool IsNeedAsyncLoad => true;

    public virtual void OnWillEnterState()
    {
        if (m_bIsLoadDefaultLevel && !IsBattleState) LoadDefaultScene();
    }

    public virtual void OnEnterState()
    {
        if (id == GameStateId.Loading) return;
        _nUiTickWait = TicksBeforeScreens;
        CreateCanvas();
        if (m_pCanvas) UIManager.getInstance.OnEnterLevel(m_pCanvas);
    }

    public virtual void OnWillExitState() { }

    public virtual void OnExitState()
    {
        if (m_pCanvas) UIManager.getInstance.OnExitLevel(m_pCanvas);
        if (m_pCanvas && id != GameStateId.Level) SceneObject.Destroy(m_pCanvas.Object);
        m_pCanvas = null;
    }

    /// <summary>Tells the level that a battle begins (off) or is over (on).</summary>
    public virtual void OnSwitchStatus(bool on) { }

    public virtual void Tick(float dt)
    {
        KZSysEventMgr.getInstance.TickEventCmd(dt);
        if (!m_bIsLoadedScene)
        {
            if (m_pAsyncLoadProgress is { Progress: < 1 }) return;
            m_bIsLoadedScene = true;
            OnEnterState();
        }
        if (_nUiTickWait > 0) _nUiTickWait--;
        else UIManager.getInstance.TickUIMgr(dt);
    }

    public void LoadDefaultScene() => LoadLevel(defaultLevelName);

    public void LoadLevel(string name)
    {
        m_bIsLoadedScene = false;
        m_pAsyncLoadProgress = IsNeedAsyncLoad ? SceneManager.LoadAsync(name) : null;
        if (!IsNeedAsyncLoad) SceneManager.Load(name);
    }

    public void LoadAdditive(string name) => SceneManager.LoadAsync(name, SceneMode.Additive);

    public void CreateCanvas()
    {
        if (!m_pCanvas) m_pCanvas = UIManager.getInstance.CreateCanvas(defaultLevelName);
    }
}
