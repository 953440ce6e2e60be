namespace KZ;

/// <summary>
/// Shows the loading scene while it ticks another state through its load. A few ticks after the load, that state takes over.
/// </summary>
public class GameStateLoading() : GameState(GameStateId.Loading)
{
    const int TicksAfterLoad = 10;

    enum Stage { Begin, Pause, Load }

    Stage _iInnertState;
    int _nWaitTick;
    GameState? _pInnerGameState;

    public GameStateId m_eWaitLoadId { get; set; }

    public override string defaultLevelName => "KZLoading";
    public override bool IsNeedAsyncLoad => false;

    /// <summary>The state being loaded, once it has been entered; else null. An interrupted load has to exit it.</summary>
    internal GameState? EnteredInner =>
        _iInnertState != Stage.Begin && _pInnerGameState is { m_bIsLoadedScene: true } ? _pInnerGameState : null;

    public override void OnWillEnterState()
    {
        base.OnWillEnterState();
        _iInnertState = Stage.Begin;
        _pInnerGameState = GameStateMgr.instance!.GetGameState(m_eWaitLoadId);
    }

    public override void Tick(float dt)
    {
        if (_pInnerGameState is not { } inner) return;
        switch (_iInnertState)
        {
            case Stage.Begin:
                _iInnertState = Stage.Pause;
                inner.OnWillEnterState();
                break;
            case Stage.Pause:
                _iInnertState = Stage.Load;
                _nWaitTick = TicksAfterLoad;
                break;
            default:
                inner.Tick(dt);
                // Uses the inner state's id, because a request during this tick may have changed m_eWaitLoadId.
                if (inner.IsFinishLoading && --_nWaitTick <= 0) GameStateMgr.instance!.ForceSwapState(inner.StateId);
                break;
        }
    }
}
