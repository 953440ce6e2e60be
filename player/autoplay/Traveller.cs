using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.UI;
using KZ;

namespace Player;

/// <summary>
/// Plays journeys from the menu and back as a person does: with a finger, on controls that can be hit. It looks at the game to decide,
/// but calls nothing of it.
/// </summary>
/// <param name="tell">Gets a line for each node, battle and ending.</param>
public sealed partial class Traveller(IFrameStepper game, Action<string> tell)
{
    /// <summary>In seconds of game time: after that, a standstill is a fault.</summary>
    const float Patience = 60;

    /// <summary>How near the hero goes to something before she acts.</summary>
    const float Beside = 0.5f;

    readonly Finger _finger = new(game);
    readonly BattlePlayer _fighter = new(game);

    /// <summary>What has been tried since the last node.</summary>
    readonly HashSet<KZElement> _done = [];

    Func<bool> _givesUp = static () => false;
    bool _wins = true;

    /// <summary>How the journey has ended; null while it lasts.</summary>
    string? _ending;

    string _sight = "";
    float _seen;

    /// <summary>How many have been fought.</summary>
    public int Battles { get; private set; }

    static KZCharacterHero? Hero => KZEntityMgr.getInstance.GetHero();

    /// <summary>Waits for the menu, and plays one journey until the menu is there again.</summary>
    /// <param name="wins">Else it passes each turn and gives up.</param>
    /// <param name="until">Leaves the journey where it is once this returns true.</param>
    /// <returns>What went wrong; null when the journey ended as it should.</returns>
    public string? Travel(bool wins, Func<bool> isOver, Func<bool>? until = null)
    {
        _wins = wins;
        _done.Clear();
        _seen = Time.Now;
        _givesUp = () => isOver() || IsStuck();
        _ending = null;
        if (!Tap("Journey")) return Fault("The journey can't begin");
        while (!_givesUp())
        {
            if (until?.Invoke() == true)
            {
                tell("Journey goes on");
                return null;
            }
            if (Finger.Reach("Journey") is not null) break;
            Act();
        }
        if (_givesUp()) return Fault("The journey doesn't go on");
        tell($"Journey {_ending ?? "broken off"}");
        string hoped = wins ? "won" : "lost";
        return _ending == hoped ? null : $"The journey was {_ending ?? "broken off"}, not {hoped}";
    }

    /// <summary>Goes on with a journey for a while, wherever it stands.</summary>
    public void GoOn(Func<bool> givesUp)
    {
        _givesUp = givesUp;
        _done.Clear();
        while (!_givesUp() && Finger.Reach("Journey") is null) Act();
        if (!_givesUp()) _ending = null;
    }

    void Act()
    {
        if (KZBattleStatus.isInBattle) Fight();
        else if (Answer()) { }
        else if (Finger.Reach("SetOut") is not null) Begin();
        else Walk();
    }

    /// <summary>The login screen is shown before a journey, and again after it.</summary>
    void Begin()
    {
        Wait(1);
        Tap(_ending is null ? "SetOut" : "Back");
    }

    void Fight()
    {
        string battle = KZGameBattleMgr.getInstance.pChapterBattleTrig?.ID ?? "?";
        if (_fighter.AwaitTurn(_givesUp)) Wait(1);
        _fighter.Fight(_givesUp, _wins ? BattlePlayer.SensibleChoice : BattlePlayer.PassingChoice);
        while (KZBattleStatus.isInBattle && !SceneObject.FindFirst<UIBattleFailed>() && !_givesUp()) game.Step();
        bool isLost = SceneObject.FindFirst<UIBattleFailed>();
        Battles++;
        tell($"Battle {battle} {(isLost ? "lost" : "won")}");
        if (!isLost) return;
        _ending = "lost";
        Tap("GiveUp");
    }

    /// <summary>Walks to the right, up to the next thing to operate.</summary>
    void Walk()
    {
        var hero = Hero;
        if (!hero || Finger.Reach("Frame/Right") is null)
        {
            game.Step();
            return;
        }
        if (KZCtrlAdaptor.getInstance.heroMoveType == MoveType.OneWay)
        {
            Tap("Frame/MoveType");
            return;
        }
        if (Prepare()) return;
        if (FindUntried(hero, Beside) is [var next, ..])
        {
            _done.Add(next);
            Tap("Act");
            Wait(0.3f);
            return;
        }
        string way = HasPassed(hero) ? "Frame/Left" : "Frame/Right";
        if (Finger.Reach(way) is not { } button) return;
        _finger.Press(button);
        while (!_givesUp() && Finger.Reach(way) is not null && FindUntried(hero, Beside).Length == 0) game.Step();
        _finger.Release();
    }

    /// <summary>Whether all that is left to try lies behind her. A long walk glides on a little, so what is near is tried first.</summary>
    bool HasPassed(KZCharacterHero hero)
    {
        var left = FindUntried(hero, Beside * 5);
        if (left.Length == 0) left = FindUntried(hero, float.PositiveInfinity);
        return left.Length > 0 && left.All(element => element.Transform.Position.x < hero.Transform.Position.x);
    }

    /// <summary>What can still be operated on her floor with the button "Act".</summary>
    KZElement[] FindUntried(KZCharacterHero hero, float distance) => Array.FindAll(SceneObject.FindAll<KZElement>(), element =>
        !_done.Contains(element) && RowOf(element)?.StartType == (int)KZNextEvent.StartType.Click
        && Math.Abs(element.Transform.Position.x - hero.Transform.Position.x) < distance
        && Math.Abs(element.Transform.Position.y - hero.Transform.Position.y) < 10);

    /// <summary>Its object's name begins with the row's id.</summary>
    static SDLevelEvent? RowOf(KZElement element) => SDLevelEvent.GetElement(int.Parse(element.Object.Name.Split(' ')[0]));

    bool IsStuck()
    {
        if (Time.Frame % 30 != 0) return false;
        string sight = Look();
        if (sight != _sight || KZBattleStatus.isInBattle)
        {
            _sight = sight;
            _seen = Time.Now;
        }
        return Time.Now > _seen + Patience;
    }

    /// <summary>Where the hero is, and what is open.</summary>
    static string Look()
    {
        var hero = Hero;
        string place = hero ? $"floor {hero.curFloor} at {hero.Transform.Position.x:0}" : "no level";
        var steps = SceneObject.FindAll<KZLevelEventBase>().Select(static step => step.Object.Name);
        return $"{place}: {string.Join(", ", Album.OpenScreens().Concat(steps))}";
    }

    static string Fault(string what) => $"{what}: {Look()}";

    void Wait(float seconds)
    {
        for (float end = Time.Now + seconds; Time.Now < end && !_givesUp();) game.Step();
    }

    bool Tap(string control) => _finger.TapWhenReached(control, _givesUp);

    bool Tap(Component control) => _finger.TapWhenReached(() => control ? control.Object : null, () => !control || _givesUp());
}
