using Engine;
using Reel;

namespace KZ;

public sealed partial class KZGameBattleMgr
{
    public void StartBattle(SceneObject? focusObject) => throw Skeleton.Todo;

    public void OnEnterBattle() => throw Skeleton.Todo;

    public void NewOneRound() => throw Skeleton.Todo;

    public void StopBattle() => throw Skeleton.Todo;

    public void OnExitBattle() => throw Skeleton.Todo;

    /// <param name="goAttach">Null puts the cutscene under a new object of the name <paramref name="attachName"/>.</param>
    public Cutscene GetOrCreateCutscene(string path, SceneObject? goAttach, string? attachName, bool flip) => throw Skeleton.Todo;
}
