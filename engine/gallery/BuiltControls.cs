/*
 * Has ControlFactory make six controls under this object's Transform, in a fixed order and from
 * one set of sprites.
 */
using Engine.UI;

namespace Engine;

/// <summary>Builds one control of each kind below its object, without a template.</summary>
public sealed class BuiltControls : ScriptComponent
{
    /// <summary>
    /// Read when CreateStep runs; assigning another set later doesn't reach controls already built.
    /// </summary>
    public ControlFactory.Sprites sprites = new();

    protected override void CreateStep()
    {
        ControlFactory.NewButton(sprites, Transform, "Button");
        ControlFactory.NewToggle(sprites, Transform, "Toggle").Value = true;
        ControlFactory.NewSlider(sprites, Transform).Value = 0.5f;
        ControlFactory.NewScrollBar(sprites, Transform).Value = 0.5f;
        ControlFactory.NewInputField(sprites, Transform, "InputField");
        ControlFactory.NewDropdown(sprites, Transform, "Dropdown", "One", "Two", "Three");
    }
}
