using System;
using System.Linq;
using Engine;
using Engine.UI;
using KZ;

namespace Player;

/// <summary>Presses anything on the screen, like a player who doesn't know what it does.</summary>
/// <param name="avoided">The names of controls that it never touches on purpose.</param>
public sealed class RandomFinger(IFrameStepper game, Random chance, params string[] avoided)
{
    /// <summary>Long enough to open the details of a character.</summary>
    const float LongPress = 0.6f;

    readonly Finger _first = new(game), _second = new(game, pointer: 1);

    /// <summary>The bars of the characters in a battle, which take taps, too.</summary>
    public static SceneObject[] Bars => ObjectsOf<UIInternalBarInfo>();

    /// <summary>Taps a control once or twice, holds it, drags it anywhere, or presses it together with another one. False when there is none.</summary>
    public bool Touch()
    {
        var controls = FindControls();
        if (controls.Length == 0) return false;
        var control = Any(controls);
        // Mostly what isn't covered, or it would take long to close a panel.
        for (int i = 0; i < 3 && Finger.Reach(control) is null; i++) control = Any(controls);
        var point = Finger.MiddleOf(control)!.Value;
        switch (chance.Next(8))
        {
            case 0: _first.Tap(point, LongPress); break;
            case 1: _first.Drag(point, Finger.MiddleOf(Any(controls))!.Value); break;
            case 2: _first.Drag(point, new Vector2(chance.Next(Screen.Width), chance.Next(Screen.Height)), frames: chance.Next(1, 10)); break;
            case 3:
                _first.Tap(point);
                _first.Tap(point);
                break;
            case 4:
                var other = Finger.MiddleOf(Any(controls))!.Value;
                _first.Press(point);
                _second.Press(other);
                _first.Release();
                _second.Release();
                break;
            default: _first.Tap(point); break;
        }
        return true;

        SceneObject Any(SceneObject[] choices) => choices[chance.Next(choices.Length)];
    }

    /// <summary>Buttons, the characters' bars and what can be dragged, as far as they are on the screen.</summary>
    SceneObject[] FindControls() =>
    [
        .. ObjectsOf<Selectable>().Concat(Bars).Concat(ObjectsOf<UILuaItemDrag>()).Distinct()
            .Where(one => !avoided.Contains(one.Name) && Finger.MiddleOf(one) is not null),
    ];

    static SceneObject[] ObjectsOf<T>() where T : Component => Array.ConvertAll(SceneObject.FindAll<T>(), static found => found.Object);
}
