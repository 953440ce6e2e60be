using Engine;

namespace Reel.ActionClips;

/// <summary>Writes a line into the log.</summary>
public sealed class DebugLog : DirectorActionClip
{
    public string text = "";

    public override string info => $"Debug Log\n'{text}'";

    protected override void OnEnter() => Log.Line($"<b>Cutscene:</b> {text}");
}
