using System;
using System.Collections.Generic;
using Engine.Events;
using Engine.Pointers;

namespace Engine.UI;

/// <summary>Shows one of several options and, at a click, all of them to choose from.</summary>
public partial class Dropdown : Selectable, IPointerClick
{
    public class ChangeEvent : WiredEvent<int>;

    /// <summary>One line of the list.</summary>
    public sealed class Option
    {
        public string text = "";
        public Sprite? sprite;
    }

    /// <summary>A list that templates can fill.</summary>
    public sealed class OptionList : List<Option>, ISavedHooks
    {
        [Saved("items")] List<Option> _items = [];

        void ISavedHooks.BeforeSave() => _items = [.. this];

        void ISavedHooks.AfterLoad()
        {
            Clear();
            AddRange(_items);
        }
    }

    [Saved("value")] int _value;

    /// <summary>The index of the chosen option; 0 while there are no options.</summary>
    [Message] public int Value { get => Maths.Clamp(_value, 0, Math.Max(Options.Count - 1, 0)); set => Set(value, true); }

    /// <summary>Call <see cref="Refresh"/> after changing them.</summary>
    [Saved] public OptionList Options { get; set; } = [];

    /// <summary>Shows the text of the chosen option.</summary>
    [Saved] public Label? Caption { get; set; }

    /// <summary>Shows the sprite of the chosen option.</summary>
    [Saved] public Image? Icon { get; set; }

    /// <summary>
    /// The inactive child that is copied to open the list. Its first toggle is the template of an option: the toggle's first label
    /// shows the text, and its first image that is neither background nor mark shows the sprite.
    /// </summary>
    [Saved] public RectTransform? List { get; set; }

    /// <summary>Raised with the new value, only when it differs from the old one.</summary>
    [Saved] public ChangeEvent Changed { get; set; } = new();

    public void SetSilently(int value) => Set(value, false);

    /// <summary>Shows the chosen option as it is now.</summary>
    [Message]
    public void Refresh()
    {
        var option = Value < Options.Count ? Options[Value] : null;
        if (Caption) Caption.Text = option?.text ?? "";
        if (Icon) Show(Icon, option?.sprite);
    }

    public virtual void OnPointerClick(PointerData data)
    {
        if (Accepts(data)) Open();
    }

    protected override void CreateStep()
    {
        base.CreateStep();
        Refresh();
    }

    protected override void DisableStep()
    {
        base.DisableStep();
        Close();
    }

    static void Show(Image image, Sprite? sprite)
    {
        image.Sprite = sprite;
        image.Enabled = sprite != null;
    }

    void Set(int value, bool tell)
    {
        var last = Value;
        _value = value;
        if (Value == last) return;
        Refresh();
        if (tell) Changed.Invoke(Value);
    }
}
