using Engine;
using Engine.Scenes;
using Engine.UI;

namespace KZ;

/// <summary>
/// One of the game's top-level states. <see cref="OnWillEnterState"/> asks for its scene; when that stands, the state enters
/// itself in its own <see cref="Tick"/> and gets a canvas.
/// </summary>
public abstract class GameState(GameStateId id)
{
    protected bool m_bIsLoadDefaultLevel = true;
    protected internal Canvas? m_pCanvas;

    /// <summary>The scene stands and the state has been entered.</summary>
    protected internal bool m_bIsLoadedScene;

    AsyncOperation? m_pAsyncLoadProgress;

    public GameStateId StateId => id;
    public bool IsAlive => true;

    /// <summary>Its scene, after which its canvas is named too.</summary>
    public abstract string defaultLevelName { get; }

    /// <summary>A battle takes place in the level's scene: it loads none, and the level is only switched off meanwhile.</summary>
    public virtual bool IsBattleState => false;

    public virtual bool IsFinishLoading => m_bIsLoadedScene;
    public virtual bool IsNeedAsyncLoad => true;

    public virtual void OnWillEnterState()
    {
        if (m_bIsLoadDefaultLevel && !IsBattleState) LoadDefaultScene();
    }

    [Awaits("UIManager", "behind CreateCanvas, call OnEnterLevel with the canvas")]
    public virtual void OnEnterState()
    {
        if (id != GameStateId.Loading) CreateCanvas();
    }

    public virtual void OnWillExitState() { }

    [Awaits("UIManager", "when there is a canvas, first call OnExitLevel with it")]
    public virtual void OnExitState()
    {
        if (m_pCanvas && id != GameStateId.Level) SceneObject.Destroy(m_pCanvas.Object);
        m_pCanvas = null;
    }

    /// <summary>Tells the level that a battle begins (off) or is over (on).</summary>
    public virtual void OnSwitchStatus(bool on) { }

    [Awaits("UIManager", "call TickUIMgr from the third tick of an entered state on, the entering one included; _nUiTickWait counts them and is 2 again at each entry")]
    public virtual void Tick(float dt)
    {
        KZSysEventMgr.getInstance.TickEventCmd(dt);
        if (m_bIsLoadedScene || m_pAsyncLoadProgress is { Progress: < 1 }) return;
        m_bIsLoadedScene = true;
        OnEnterState();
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
        if (m_pCanvas) return;
        var made = ResourcesLoad.LoadInstantiate("BundleResources/UI/UICanvas.prefab");
        if (!made) return;
        made.Name = $"UI_Canvas_{defaultLevelName}";
        m_pCanvas = made.Get<Canvas>();
    }
}
