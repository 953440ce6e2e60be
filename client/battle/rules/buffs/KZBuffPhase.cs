namespace KZ;

public enum KZBuffPhase
{
    None = 0,
    EnterBattle = 1,
    EnterTurn = 2,
    PreTrigger = 3,
    Trigger = 4,
    AfterDamageTrigger = 5,
    FinishTurn = 6,
    FinishBattle = 7,
}
