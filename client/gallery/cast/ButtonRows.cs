using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.UI;

namespace KZ;

/// <summary>Fills its children, which are rows, with controls that are named as they read.</summary>
public sealed class ButtonRows : Component
{
    /// <summary>The width of a control's two ends, in letters.</summary>
    const int Padding = 3;

    public SceneObject button = null!, toggle = null!;

    /// <summary>Keeps the order, and gives each row about the same length of text.</summary>
    /// <param name="isToggle">Tells the names that get a toggle; without it all get buttons.</param>
    public List<SceneObject> Fill(IReadOnlyList<string> names, Predicate<string>? isToggle = null)
    {
        var controls = new List<SceneObject>();
        int total = names.Sum(Width);
        int filled = 0;
        foreach (string name in names)
        {
            int middle = filled + Width(name) / 2;
            var row = Transform.GetChild(middle * Transform.ChildCount / total);
            var control = SceneObject.Copy(isToggle?.Invoke(name) == true ? toggle : button, row);
            control.Name = name;
            control.GetBelow<Label>()!.Text = name;
            controls.Add(control);
            filled += Width(name);
        }
        return controls;
    }

    static int Width(string name) => name.Length + Padding;
}
