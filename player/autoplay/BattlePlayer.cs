using System;
using System.Linq;
using Engine;
using KZ;

namespace Player;

/// <summary>
/// Plays battles as a person does: with a finger, on controls that can be hit. It looks at the battle's state, but calls nothing of it and
/// draws nothing from its random generator.
/// </summary>
public sealed partial class BattlePlayer(IFrameStepper game)
{
    /// <summary>How long it tries to hit a control, in seconds of game time.</summary>
    const float Patience = 3;

    readonly Finger _finger = new(game);

    /// <summary>The hero that can act now.</summary>
    public static KZCharacterBase? Actor
    {
        get
        {
            if (Battle.curRound is not { IsTakingCommand: true } round) return null;
            var actor = round.curPlayer;
            return actor && actor.isLeftSide ? actor : null;
        }
    }

    static KZGameBattleMgr Battle => KZGameBattleMgr.getInstance;

    /// <summary>Waits until a hero can act. Null when the caller gives up before.</summary>
    public KZCharacterBase? AwaitTurn(Func<bool> givesUp)
    {
        while (!Actor && !givesUp()) game.Step();
        return Actor;
    }

    /// <summary>Operates the controls for a choice of the hero that can act.</summary>
    /// <returns>False when the game doesn't let it: a control can't be hit, or has no effect.</returns>
    public bool Do(BattleChoice choice)
    {
        bool isItem = choice.Action == BattleAction.Item;
        if (isItem != IsBagOpen && !Tap("Hero/Bag")) return false;
        return choice.Action switch
        {
            BattleAction.Skill => Tap(SkillButton(choice.Id)) && Tap(() => BarOf(choice.Target)) && !Actor,
            BattleAction.Switch => Tap("Switch") && Tap(() => BarOf(choice.Target)) && !Actor,
            BattleAction.Pass => Tap("Switch") && Tap(() => BarOf(Actor, static bar => bar.passTurnButton)) && !Actor,
            _ => Tap($"Items/{SDItemProps.GetElement(int.Parse(choice.Id))?.Name}") && UseItem(choice.Target),
        };
    }

    static bool IsBagOpen => SceneObject.Find("UIBattleBag");

    static string SkillButton(string skill) => $"Skill{Actor!.runData.skillDataList.FindIndex(row => row.ID == skill)}";

    /// <summary>The bar of a character, which takes the taps on it, or a part of the bar. Cutscenes have objects of the same names.</summary>
    static SceneObject? BarOf(KZCharacterBase? character, Func<UIInternalBarInfo, Component>? part = null)
    {
        var bar = Array.Find(SceneObject.FindAll<UIInternalBarInfo>(), bar => bar.Holder == character);
        return !bar ? null : part is null ? bar.Object : part(bar).Object;
    }

    /// <summary>Uses the picked item, which the scripts then put down.</summary>
    bool UseItem(KZCharacterBase? target)
    {
        bool isTapped = target ? Tap(() => BarOf(target)) : Tap("Bag/Air");
        return isTapped && Battle.selectLuaItem == null;
    }

    bool Tap(string control) => Tap(() => SceneObject.Find(control));

    bool Tap(Func<SceneObject?> find)
    {
        float end = Time.Now + Patience;
        int frame = -1;
        return _finger.TapWhenReached(find, GivesUp);

        bool GivesUp()
        {
            // After the last frame of a run its time stands still.
            bool isOver = Time.Frame == frame;
            frame = Time.Frame;
            return isOver || Time.Now > end;
        }
    }
}
