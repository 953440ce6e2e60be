namespace KZ;

public enum RoundState
{
    None = 0,
    NewTurn = 1,
    OmitShow = 2,
    Action = 3,
    Skilling = 4,
    DeadMove = 5,
    NextRoundTurn = 6,
}
