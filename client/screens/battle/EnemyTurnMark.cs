using Engine;

namespace KZ;

/// <summary>Shows an object while an enemy acts. On a character's bar, shows it only while that character acts.</summary>
public sealed class EnemyTurnMark : ScriptComponent
{
    public SceneObject mark = null!;

    UIInternalBarInfo? _bar;

    static KZCharacterBase? Actor =>
        KZGameBattleMgr.getInstance.curRound is { curRoundState: RoundState.OmitShow or RoundState.Action or RoundState.Skilling } round
            ? round.curPlayer
            : null;

    protected override void CreateStep()
    {
        _bar = Get<UIInternalBarInfo>();
        mark.SetActive(false);
    }

    protected override void FrameStep()
    {
        var actor = Actor;
        mark.SetActive(actor && !actor.isLeftSide && (!_bar || _bar.Holder == actor));
    }
}
