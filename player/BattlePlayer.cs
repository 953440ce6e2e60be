using System;
using System.Linq;
using Engine;
using KZ;

namespace Player;

/// <summary>
/// Plays battles as a person does: with a finger, on controls that can be hit. It looks at the battle's state, but calls nothing of it and
/// draws nothing from its random generator.
/// </summary>
public sealed class BattlePlayer(IFrameStepper game)
{
    /// <summary>How long it tries to hit a control, in seconds of game time.</summary>
    const float Patience = 3;

    readonly Finger _finger = new(game);

    /// <summary>The hero that can act now.</summary>
    public static KZCharacterBase? Actor
    {
        get
        {
            if (KZGameBattleMgr.getInstance.curRound is not { IsTakingCommand: true } round) return null;
            var actor = round.curPlayer;
            return actor && actor.isLeftSide ? actor : null;
        }
    }

    /// <summary>Waits until a hero can act. Null when the caller gives up before.</summary>
    public KZCharacterBase? AwaitTurn(Func<bool> givesUp)
    {
        while (!Actor && !givesUp()) game.Step();
        return Actor;
    }

    /// <summary>Operates the controls for a choice of the hero that can act.</summary>
    /// <returns>False when the game doesn't let it: a control can't be hit, or nothing comes of it.</returns>
    public bool Do(BattleChoice choice) => choice.Action switch
    {
        BattleAction.Skill => Tap(SkillButton(choice.Id)) && Tap(() => BarOf(choice.Target)) && !Actor,
        BattleAction.Switch => Tap("Switch") && Tap(() => BarOf(choice.Target)) && !Actor,
        BattleAction.Pass => Tap("Switch") && Tap(PassButton) && !Actor,
        _ => UseItem(choice),
    };

    static string SkillButton(string skill) => $"Skill{Actor!.runData.skillDataList.FindIndex(row => row.ID == skill)}";

    /// <summary>Not found by its name, which an object of a cutscene has too.</summary>
    static SceneObject? PassButton()
    {
        var bar = Array.Find(SceneObject.FindAll<UIInternalBarInfo>(), bar => bar.Holder == Actor);
        return bar ? bar.passTurnButton.Object : null;
    }

    /// <summary>The bar of a character, which takes the taps on it.</summary>
    static SceneObject? BarOf(KZCharacterBase? character)
    {
        var bar = Array.Find(SceneObject.FindAll<UIInternalBarInfo>(), bar => bar.Holder == character);
        return bar ? bar.Object : null;
    }

    bool UseItem(BattleChoice choice) => false;

    bool Tap(string control) => Tap(() => SceneObject.Find(control));

    bool Tap(Func<SceneObject?> find)
    {
        float end = Time.Now + Patience;
        return _finger.TapWhenReached(find, () => Time.Now > end);
    }
}
