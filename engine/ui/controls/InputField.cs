using System;
using Engine.Events;
using Engine.Pointers;

namespace Engine.UI;

/// <summary>
/// A text that the player can edit. The label scrolls inside its parent rectangle, which should have a mask. The rules apply to
/// typed and pasted text; code may set any text.
/// </summary>
public partial class InputField : Selectable, IKeyTarget, IDragPress, IDrag
{
    public enum LineMode { One, Many }

    public enum Display { Plain, Password }

    public enum CharacterRule { Any, Integer, Decimal, LettersAndDigits }

    /// <summary>The kind of on-screen keyboard to show.</summary>
    public enum Keyboard { Text, Name, Email, Password, Digits }

    public class ChangeEvent : WiredEvent<string>;

    public class EndEvent : WiredEvent<string>;

    /// <summary>Returns the character to enter in place of the given one, or '\0' to refuse it. Called for each UTF-16 unit.</summary>
    public delegate char Validation(string text, int position, char character);

    const char Dot = '•';

    internal readonly TextEditor Editor = new() { OneLine = true };

    [Message] public string Text { get => Editor.Text; set => Set(value, true); }

    [Saved("text")] string SavedText { get => Editor.Text; set => Editor.Text = value; }

    /// <summary>Shows the text.</summary>
    [Saved]
    public Label? Label
    {
        get;
        set
        {
            field = value;
            TakeLabel();
        }
    }

    /// <summary>Seen while there is no text.</summary>
    [Saved]
    public Graphic? Placeholder
    {
        get;
        set
        {
            field = value;
            Show();
        }
    }

    [Saved]
    public LineMode Lines
    {
        get;
        set
        {
            field = value;
            Editor.OneLine = value == LineMode.One;
            Show();
        }
    }

    [Saved]
    public Display ShowsAs
    {
        get;
        set
        {
            field = value;
            Show();
        }
    }

    [Saved] public CharacterRule Allowed { get; set; }

    [Saved] public Keyboard Keys { get; set; }

    /// <summary>
    /// The most characters that can be entered. 0 is no limit, or 10,000 when a rule or <see cref="Validate"/> filters them.
    /// </summary>
    [Saved] public int Limit { get => Editor.Limit; set => Editor.Limit = value; }

    [Saved] public Color SelectionColor { get; set; } = new(0.3f, 0.55f, 0.9f, 0.6f);

    /// <summary>Called for the characters that <see cref="Allowed"/> lets through.</summary>
    public Validation? Validate { get; set; }

    /// <summary>Raised with the new text, only when it differs from the old one.</summary>
    [Saved] public ChangeEvent Changed { get; set; } = new();

    /// <summary>Raised when the player has finished: with Enter, by a press elsewhere, or because the field was disabled.</summary>
    [Saved] public EndEvent Ended { get; set; } = new();

    public bool IsEdited { get; private set; }

    public void SetSilently(string text) => Set(text, false);

    protected override void CreateStep()
    {
        base.CreateStep();
        TakeLabel();
    }

    void Set(string text, bool tell)
    {
        var last = Text;
        Editor.Text = text;
        if (Text == last) return;
        Show();
        if (tell) Changed.Invoke(Text);
    }
}
