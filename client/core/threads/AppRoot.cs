using Engine;

namespace Veltra;

/// <summary>
/// Drives the <see cref="AsyncManager"/> and the framework's <see cref="Timers"/>. No code creates it: a scene that needs them has to
/// contain one.
/// </summary>
public sealed class AppRoot : ScriptComponent
{
    static AppRoot() => Game.Ended += static () => Instance = null;

    public static AppRoot? Instance { get; private set; }

    public long FrameNumber { get; private set; }

    public void OnDestory() => Instance = null;

    public void Destroy() { }

    protected override void CreateStep()
    {
        Instance = this;
        SceneObject.KeepAcrossScenes(this);
    }

    protected override void FrameStep()
    {
        FrameNumber++;
        AsyncManager.Instance.Update();
        Timers.Instance.Update();
    }
}
