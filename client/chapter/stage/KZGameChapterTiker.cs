using Engine;

namespace KZ;

/// <summary>Keeps effects playing in a level of the scripts. A battle does so itself, and switches this off meanwhile.</summary>
public sealed class KZGameChapterTiker : SingletonMono<KZGameChapterTiker>
{
    protected override void FrameStep()
    {
        KZGameEffectMgr.getInstance.TickEffectInsts(Time.Delta);
        KZGameEffectTriggerPlayer.getInstance.OnTickPlayer(Time.Delta);
    }
}
