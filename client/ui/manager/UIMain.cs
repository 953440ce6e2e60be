using Engine;

namespace KZ;

/// <summary>The main menu's screen, whose button leads into the level.</summary>
public sealed class UIMain : IUIBase
{
    [Message] public void OnClickMissionBtn() => GameStateMgr.GoGameState(GameStateId.Level, withLoading: true);
}
