using Engine;

namespace KZ.StartGame;

/// <summary>Counts the taps on the start screen's corner buttons. Certain counts run a hidden command, see <see cref="KZCheat"/>.</summary>
public sealed class UISetupCheat : ScriptComponent
{
    /// <summary>Seconds after the first tap of a burst at which its counts are dropped.</summary>
    const float CheatResetTimeout = 10;

    /// <summary>After this many earlier taps, a tap no longer runs a command.</summary>
    const float CheatCheckLimit = 30;

    int cheat_lefttop, cheat_righttop, cheat_leftbottom, cheat_rightbottom;

    /// <summary>All taps since the start screen was made.</summary>
    int _allClickCounter;

    /// <summary>The taps of this burst.</summary>
    int _curClickCounter;

    /// <summary>When this burst began, in real time.</summary>
    float _startCheatTimer;

    [Message] public void OnClickCheatLeftTop() => Count(ref cheat_lefttop);

    [Message] public void OnClickCheatRightTop() => Count(ref cheat_righttop);

    [Message] public void OnClickCheatLeftBottom() => Count(ref cheat_leftbottom);

    [Message] public void OnClickCheatRightBottom() => Count(ref cheat_rightbottom);

    protected override void FrameStep()
    {
        if (Time.RealNow - _startCheatTimer > CheatResetTimeout) ResetBurst();
    }

    void Count(ref int corner)
    {
        corner++;
        if (_allClickCounter++ > CheatCheckLimit) return;
        if (_curClickCounter++ == 0) _startCheatTimer = Time.RealNow;
        KZCheat.TryCheatCmd(cheat_lefttop, cheat_righttop, cheat_leftbottom, cheat_rightbottom);
    }

    void ResetBurst()
    {
        _curClickCounter = 0;
        cheat_lefttop = cheat_righttop = cheat_leftbottom = cheat_rightbottom = 0;
        _startCheatTimer = Time.RealNow;
    }
}
