using System.Linq;
using Engine;

namespace KZ;

/// <summary>The tab "Walk": the level's hero and the pet on a stretch of road, followed by the camera.</summary>
public sealed class WalkPage : CastPage
{
    /// <summary>The shortest walk, so that a tap is seen too.</summary>
    const float TapSeconds = 0.4f;

    /// <summary>How far the road reaches to each side of the spawn point.</summary>
    public float roadReach = 10;

    /// <summary>The level elements of which the hero raises her lantern to the nearest.</summary>
    public KZBasicEntity[] lamps = [];

    public GyroController tilt = null!;

    KZCharacterBase _hero = null!;

    /// <summary>-1 to the left, 1 to the right.</summary>
    int _direction;

    bool _isHeld;
    float _tapEnd;

    protected override void Fill()
    {
        KZBattleStatus.IsInLevel = true;
        _hero = KZEntityFactory.getInstance.CreateMainHeroByConf()!;
        KZEntityFactory.getInstance.CreateCrow();
    }

    protected override void FrameStep()
    {
        bool isLed = _isHeld || Time.Now < _tapEnd;
        bool isAtEnd = _hero.Transform.Position.x * _direction >= roadReach;
        if (isLed && !isAtEnd && KZInterEventMgr.getInstance.IsFinishEvent) _hero.MoveByDir(_direction, 0, 0, moveScale: 1);
        else _hero.StopMove();
    }

    protected override void DestroyStep()
    {
        KZBattleStatus.IsInLevel = false;
        Input.Gyroscope.FollowsMouse = false;
        base.DestroyStep();
    }

    [Message]
    void Lead(int direction)
    {
        _direction = direction;
        _isHeld = true;
        _tapEnd = Time.Now + TapSeconds;
    }

    [Message] void LetGo() => _isHeld = false;

    [Message] void Shake() => KZGameEffectTriggerPlayer.getInstance.PlayEffectTrigger("Camera_Shake", null);

    [Message]
    void RaiseLantern()
    {
        if (!KZInterEventMgr.getInstance.IsFinishEvent) return;
        var lamp = lamps.MinBy(lamp => float.Abs(Gap(lamp)))!;
        _hero.StopMove();
        _hero.Face(new(Gap(lamp), 0, 0));
        KZInterEventMgr.getInstance.PlayEventEffect("Lantern_Raise", new(lamp, _hero), finishCallback: null);
    }

    // The controller looks for a gyroscope once, at its start. So it stays disabled until the mouse replaces one.
    [Message]
    void Tilt(bool isOn)
    {
        Input.Gyroscope.FollowsMouse = isOn;
        tilt.Enabled = true;
    }

    float Gap(KZBasicEntity element) => element.Transform.Position.x - _hero.Transform.Position.x;
}
