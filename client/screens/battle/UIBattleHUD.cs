namespace KZ;

/// <summary>The one screen through which a battle is played.</summary>
public sealed class UIBattleHUD : IUIBase
{
    public void UpdateRound() => throw Skeleton.Todo;
}
