using Engine;

namespace KZ;

/// <summary>Shows the splash picture for a while, then loads the launcher scene.</summary>
public sealed class DefaultSplashImage : ScriptComponent
{
    public float duration = 2;

    float sDuration;

    protected override void StartStep() => sDuration = duration;

    protected override void FrameStep()
    {
        sDuration -= Time.Delta;
        if (sDuration > 0) return;
        Enabled = false;
        KZGameBooter.LoadLauncherScene();
    }
}
