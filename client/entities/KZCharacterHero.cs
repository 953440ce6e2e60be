using System;

namespace KZ;

/// <summary>A member of the party: the hero that walks the level, or one in a battle.</summary>
public sealed class KZCharacterHero : KZCharacterBase
{
    /// <summary>The walked distance that makes one round of the level.</summary>
    float _fLevelRoundRule;

    public override KZEntityType entityType => KZEntityType.MainHero;

    /// <summary>The floor of the chapter map that the hero is on.</summary>
    public int curFloor
    {
        get;
        set
        {
            field = value;
            maxFloor = Math.Max(maxFloor, value);
        }
    }

    public int maxFloor { get; private set; }

    /// <summary>The floor before the last move between floors.</summary>
    public int lastFloor { get; set; }

    public bool isLevelHero
    {
        get;
        set
        {
            field = value;
            _fLevelRoundRule = SDHelper.GetSDConfigValueFloat("RoundLevelConvertRate");
        }
    }

    /// <summary>The distance along x since the last full round.</summary>
    public float TotalHorizontalOffset { get; private set; }

    public void OnLevelHeroOffset(float x, float y, float z)
    {
        TotalHorizontalOffset += x;
        if (TotalHorizontalOffset >= _fLevelRoundRule) TotalHorizontalOffset = 0;
    }

    public void OnOccurLevelRound() { }

    public void InitWithMate(SDMate mate) { }

    protected override void OnAwake()
    {
        base.OnAwake();
        isLevelHero = false;
    }

    protected override void OnStart() => Logger.LogLine("Create a hero");
}
