/*
 * Runs a test's delegate as the GUI of a component; it is set after Add and must be there before
 * OnGui.
 */
using System;
using Engine;

namespace Tests.engine.gui;

/// <summary>Shows what a test gives it.</summary>
sealed class Tool : ScriptComponent, IGui
{
    Action _draw = null!;

    public static Tool Show(Action draw, string name = "Tool")
    {
        var tool = new SceneObject(name).Add<Tool>();
        tool._draw = draw;
        return tool;
    }

    public void OnGui() => _draw();
}
