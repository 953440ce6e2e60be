using Engine;
using Engine.UI;

namespace KZ;

/// <summary>Shows how much memory the game occupies.</summary>
public sealed class UIGm_System : ScriptComponent
{
    /// <summary>Frames between two refreshes, without the one that finds the counter below 0.</summary>
    const int Pause = 15;

    public Label? memText;

    int cnt;

    protected override void FrameStep()
    {
        if (cnt-- >= 0) return;
        cnt = Pause;
        if (memText) memText.Text = $"Mem:{WJUtils.GetHumanString(NativeUtils.GetCurrentMemoryBytes())}";
    }
}
