/*
 * Times frames with the log viewer and the frame rate display present but idle, after a hundred
 * steps to settle.
 */
using Engine;
using KZ;

namespace Bench.devtools;

/// <summary>The overlays that a debug build always has.</summary>
public sealed class OverlayMeasures : MeasuredGame
{
    const float Frame = 1 / 30f, Ages = 1e9f;

    static OverlayMeasures() => Modules.Add(typeof(Logger).Assembly);

    public OverlayMeasures() : base(font: true)
    {
        var viewer = new SceneObject("Reporter");
        new SceneObject("Plugins").Add<KZPluginObjectMgr>().IsEnableInRelease = true;
        viewer.Add<LogViewer>();
        // A run of 1,000 steps covers about 33 s, so an interval of 1e9 s doesn't run out
        // meanwhile.
        new SceneObject("FPS").Add<FPS>().m_UpdateInterval = Ages;
        Step(100);
    }

    [Measure("1,000 frames with the closed log viewer and the frame rate", TargetBytes = 0)]
    public void Frames() => Step(1000);

    static void Step(int frames)
    {
        for (int i = 0; i < frames; i++) Game.Step(Frame);
    }
}
