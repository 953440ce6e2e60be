namespace Reel.ActionClips;

/// <summary>The events that a cutscene sends to its actors. The values that end in TAG only mark the ranges.</summary>
public enum ActorEventType
{
    Showing = 0,
    Backing = 1,
    GetHit = 2,
    ShuffleMove = 3,
    GetHitTips = 4,
    __TAG = 5,

    _TAG = 100,
    PlayEffect = 101,
    BATTLE_HUD_SHOW = 102,
    BATTLE_HUD_HIDE = 103,
    OtherMoving = 104,
    DissolvingChar = 105,
    PlayUIEffectTrigger = 106,
    LockHeroSet = 107,
    DismissUIEffectTrigger = 108,
    DoShape = 109,
    Interact = 110,
    ForceIdle = 111,
    PlayBuff = 112,
    ActorUIEffectWithSide = 113,
    CharTalk = 114,

    __TAG2 = 1000,
    HeroBattleExitShow = 1001,
}
