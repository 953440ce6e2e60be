using System;
using System.Linq;
using Engine;
using Engine.UI;
using KZ;

namespace Player;

// Playing as somebody who presses whatever there is.
public sealed partial class BattlePlayer
{
    /// <summary>Long enough to open the details of a character.</summary>
    const float LongPress = 0.6f;

    /// <summary>It waits up to so many seconds between two things that it does.</summary>
    const float LongestPause = 0.3f;

    /// <summary>Ends the battle, which would seldom get far.</summary>
    const string WayOut = "CallOff";

    /// <summary>
    /// Does one thing, whether or not the game lets it: mostly a hero uses a skill on somebody, moves or passes, else any control is tapped once
    /// or twice, held or dragged to another one. It never calls the battle off.
    /// </summary>
    public void PlayWildly(Random chance)
    {
        _finger.Wait(chance.NextSingle() * LongestPause + Time.Delta);
        var controls = FindControls();
        if (controls.Length == 0) return;
        if (Actor && chance.Next(4) > 0)
        {
            bool isMoving = Actor.runData.roundValidSkillList.Count == 0 || chance.Next(8) == 0;
            Touch(SceneObject.Find(isMoving ? "Switch" : $"Skill{chance.Next(Actor.runData.skillDataList.Count)}"));
            if (isMoving && chance.Next(2) == 0) Touch(BarOf(Actor, static bar => bar.passTurnButton));
            else if (Bars is { Length: > 0 } bars) Touch(Any(bars));
            return;
        }
        var control = Any(controls);
        // Mostly what isn't covered, or it would take long to close a panel.
        for (int i = 0; i < 3 && Finger.Reach(control) is null; i++) control = Any(controls);
        switch (chance.Next(6))
        {
            case 0: Touch(control, LongPress); break;
            case 1: _finger.Drag(Finger.MiddleOf(control)!.Value, Finger.MiddleOf(Any(controls))!.Value); break;
            case 2:
                Touch(control);
                Touch(control);
                break;
            default: Touch(control); break;
        }

        SceneObject Any(SceneObject[] choices) => choices[chance.Next(choices.Length)];
    }

    static SceneObject[] Bars => ObjectsOf<UIInternalBarInfo>();

    /// <summary>Buttons, the characters' bars and what can be dragged, as far as they are on the screen.</summary>
    static SceneObject[] FindControls() =>
    [
        .. ObjectsOf<Selectable>().Concat(Bars).Concat(ObjectsOf<UILuaItemDrag>()).Distinct()
            .Where(static one => one.Name != WayOut && Finger.MiddleOf(one) is not null),
    ];

    static SceneObject[] ObjectsOf<T>() where T : Component => Array.ConvertAll(SceneObject.FindAll<T>(), static found => found.Object);

    void Touch(SceneObject? control, float seconds = 0)
    {
        if (control && Finger.MiddleOf(control) is { } point) _finger.Tap(point, seconds);
    }
}
