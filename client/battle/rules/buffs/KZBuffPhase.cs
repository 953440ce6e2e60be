namespace KZ;

/// <summary>The phases of a battle in which buffs run.</summary>
public enum KZBuffPhase
{
    None = 0,
    EnterBattle = 1,
    EnterTurn = 2,

    /// <summary>On a skill's source, before the hits.</summary>
    PreTrigger = 3,

    /// <summary>On a skill's source, for each hit, before the damage.</summary>
    Trigger = 4,

    /// <summary>On the target, after each hit's damage.</summary>
    AfterDamageTrigger = 5,

    FinishTurn = 6,
    FinishBattle = 7,
}
