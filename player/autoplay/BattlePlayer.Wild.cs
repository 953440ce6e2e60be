using System;
using Engine;
using KZ;

namespace Player;

// Plays at random, with all controls that there are.
public sealed partial class BattlePlayer
{
    /// <summary>The longest pause between two things that it does, in seconds.</summary>
    const float LongestPause = 0.3f;

    /// <summary>Ends the battle, which would seldom get far.</summary>
    const string WayOut = "CallOff";

    /// <summary>
    /// Does one thing, whether or not the game lets it: mostly a hero uses a skill on a character, moves or passes, else it touches any
    /// control. It never calls the battle off.
    /// </summary>
    public void PlayWildly(Random chance)
    {
        _finger.Wait(chance.NextSingle() * LongestPause + Time.Delta);
        if (!Actor || chance.Next(5) == 0)
        {
            new RandomFinger(game, chance, WayOut).Touch();
            return;
        }
        bool isMoving = Actor.runData.roundValidSkillList.Count == 0 || chance.Next(8) == 0;
        Touch(SceneObject.Find(isMoving ? "Switch" : $"Skill{chance.Next(Actor.runData.skillDataList.Count)}"));
        if (isMoving && chance.Next(2) == 0) Touch(BarOf(Actor, static bar => bar.passTurnButton));
        else if (RandomFinger.Bars is { Length: > 0 } bars) Touch(bars[chance.Next(bars.Length)]);
    }

    void Touch(SceneObject? control)
    {
        if (control && Finger.MiddleOf(control) is { } point) _finger.Tap(point);
    }
}
