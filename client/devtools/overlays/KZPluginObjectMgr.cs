using Engine;

namespace KZ;

/// <summary>Owns the developers' overlays: the frame-rate counter, hidden at first, and the log viewer.</summary>
public sealed class KZPluginObjectMgr : SingletonMono<KZPluginObjectMgr>
{
    /// <summary>The log viewer's object.</summary>
    public SceneObject? reporterObj;

    /// <summary>The frame-rate counter's object.</summary>
    public SceneObject? fpsObj;

    /// <summary>Keeps the overlays in a release build.</summary>
    [NotSaved] public bool IsEnableInRelease;

    /// <summary>Read by nothing.</summary>
    [NotSaved] public bool IsEnableForceLogin;

    /// <summary>Whether developers' overlays may be seen in this run.</summary>
    public static bool MayShow => Application.IsDebugBuild || instance != null && instance.IsEnableInRelease;

    public void SetStatFPS(bool val)
    {
        if (fpsObj) fpsObj.SetActive(val);
    }

    public void SetReporter(bool val)
    {
        if (reporterObj) reporterObj.SetActive(val);
    }

    /// <summary>Called when the start screen is destroyed: a release build has no overlays from then on.</summary>
    public void TryClearObjects()
    {
        if (MayShow) return;
        SceneObject.Destroy(reporterObj);
        SceneObject.Destroy(fpsObj);
    }

    protected override void OnInit()
    {
        base.OnInit();
        SetStatFPS(false);
        SetReporter(true);
    }
}
