using System.Collections.Generic;
using Engine;
using Engine.UI;

namespace KZ;

/// <summary>
/// Opens and closes the client's own screens, at once or at its next tick. Game states and battles give it their canvas and tick it;
/// the scripts' screens don't go through it.
/// </summary>
public sealed class UIManager : SingletonPtr<UIManager>
{
    public const string CONST_UI_CANVAS_PATH = "BundleResources/UI/UICanvas.prefab";

    /// <summary>The open screens, oldest first. One that was destroyed with its canvas stays listed until the next tick.</summary>
    readonly List<IUIBase> _lActiveUiIns = [];

    List<UICmd> _lWaitCmd = [];
    Transform? _pRootTrans;

    /// <summary>The canvas on which screens are opened. Its creator owns it; the manager never destroys it.</summary>
    public Canvas? RootCanvas { get; private set; }

    public static IUIBase? PushUI(UITypes type, bool isDirect) => PushUI(type, null, isDirect);

    /// <summary>Returns the screen when it is opened directly, and null when the command is queued.</summary>
    public static IUIBase? PushUI(UITypes t, UIParameter? p, bool isDirect)
    {
        Logger.LogLine("PUSH_UI{0}", t);
        return getInstance.PushUIImpl(t, p, isDirect);
    }

    /// <summary>Does nothing when a screen of that type is queued or open on the root canvas, as after two taps in one frame.</summary>
    public static IUIBase? OpenSingle(UITypes type, bool isDirect = true) => getInstance.IsOpenOrQueued(type) ? null : PushUI(type, isDirect);

    public static void SendUIMsg(UITypes t, UIParameter? p) => getInstance.SendUIMsgImpl(t, p);

    public IUIBase? PushUIImpl(UITypes t, UIParameter? p, bool isDirect)
    {
        if (isDirect) return OpenUI(t, p);
        _ = new UICmd { t = t, p = p };
        return null;
    }

    /// <summary>Queues the message; it is never delivered to a screen.</summary>
    public void SendUIMsgImpl(UITypes t, UIParameter? p) => _ = new UICmd { isMsg = true, t = t, p = p };

    public void HandleMsg(UICmd cmd) { }

    public void AddCmd(UICmd cmd) => _lWaitCmd.Add(cmd);

    public IUIBase? OpenUI(UICmd cmd) => OpenUI(cmd.t, cmd.p);

    /// <summary>Returns null, and logs the reason, when the type has no screen.</summary>
    public IUIBase? OpenUI(UITypes tUIType, UIParameter? p)
    {
        var made = CopyTemplate(tUIType);
        if (!made) return null;
        made.Transform.SetParent(_pRootTrans, keepWorld: false);
        var screen = made.Get<IUIBase>();
        if (!screen)
        {
            Logger.LogErr($"Screen {tUIType} can't be opened: its template {made.Name} has no {nameof(IUIBase)}");
            SceneObject.DestroyNow(made);
            return null;
        }
        screen.uiType = tUIType;
        made.Transform.LocalScale = Vector3.One;
        screen.SetParameter(p);
        _lActiveUiIns.Add(screen);
        made.SetActive(true);
        return screen;
    }

    /// <summary>Hides the screen at once and destroys it at the end of the frame.</summary>
    public void CloseUI(UICmd cmd)
    {
        var screen = ReferenceEquals(cmd.Screen, null) ? GetUIInst(cmd.t) : cmd.Screen;
        if (!screen || !_lActiveUiIns.Remove(screen) || screen.IsCleared) return;
        var closed = screen.Object;
        closed.SetActive(false);
        SceneObject.Destroy(closed);
    }

    /// <summary>The oldest open screen of that type, or null.</summary>
    public IUIBase? GetUIInst(UITypes t) => _lActiveUiIns.Find(screen => screen && screen.uiType == t);

    /// <summary>
    /// Ticks the shown screens, then runs the queued commands, including those queued by these ticks. A command that is queued by
    /// another command waits for the next tick.
    /// </summary>
    public void TickUIMgr(float dt)
    {
        _lActiveUiIns.RemoveAll(static screen => !screen);
        for (var i = 0; i < _lActiveUiIns.Count; i++)
            if (_lActiveUiIns[i].IsShowed) _lActiveUiIns[i].OnTick(dt);

        if (_lWaitCmd.Count == 0) return;
        var taken = _lWaitCmd;
        _lWaitCmd = [];
        foreach (var cmd in taken)
        {
            if (cmd.isMsg) continue;
            if (cmd.opCode == UICmd.Close) CloseUI(cmd);
            else if (cmd.opCode == UICmd.Open) OpenUI(cmd);
        }
    }

    /// <summary>Forgets all commands and screens. The screens are only hidden; they are destroyed with their canvas.</summary>
    public void ClearAll()
    {
        _lWaitCmd.Clear();
        for (var i = 0; i < _lActiveUiIns.Count; i++)
            if (_lActiveUiIns[i]) _lActiveUiIns[i].Object.SetActive(false);
        _lActiveUiIns.Clear();
    }

    /// <summary>A new canvas, which is not the root yet.</summary>
    public Canvas? CreateCanvas(string name)
    {
        var made = ResourcesLoad.LoadInstantiate(CONST_UI_CANVAS_PATH);
        if (!made) return null;
        made.Name = $"UI_Canvas_{name}";
        return made.Get<Canvas>();
    }

    /// <summary>Hides the current root canvas with its screens, and makes <paramref name="s"/> the root.</summary>
    public void SwitchCanvas(Canvas s)
    {
        if (RootCanvas) RootCanvas.Object.SetActive(false);
        _pRootTrans = s.Transform;
        RootCanvas = s;
        s.Object.SetActive(true);
        KZGameEffectMgr.getInstance.m_pCurCanvas = s;
    }

    public void OnEnterLevel(Canvas s) => SwitchCanvas(s);

    /// <summary>If <paramref name="s"/> is the root canvas, new screens get no parent until another root is set.</summary>
    public void OnExitLevel(Canvas s)
    {
        if (s == RootCanvas) _pRootTrans = null;
    }

    /// <summary>Screens on the hidden canvas of a level are ignored: during a battle nobody could close them.</summary>
    internal bool IsOpenOrQueued(UITypes type) =>
        _lActiveUiIns.Exists(screen => screen && screen.uiType == type && screen.Transform.Parent == _pRootTrans)
        || _lWaitCmd.Exists(cmd => cmd.t == type && cmd.opCode == UICmd.Open && !cmd.isMsg);

    static SceneObject? CopyTemplate(UITypes type)
    {
        if (StaticDataManager.Instance && SDUIList.GetElement((int)type) is { } row) return ResourcesLoad.LoadInstantiate(row.PrefabPath);
        Logger.LogErr($"Screen {type} can't be opened: {nameof(SDUIList)} has no row {(int)type}");
        return null;
    }
}
