/*
 * Applies keyboard input to the text and the caret. OnKey hands each record to Edit, which sends
 * typed text to the editor, control combinations to PressShortcut and other keys to Press. Accept
 * filters entered characters by the rule in Allowed and then by Validate. Afterwards OnKey shows
 * the result and, if the text differs, raises Changed.
 */
using System;
using Engine.Pointers;

namespace Engine.UI;

public partial class InputField
{
    void IKeyTarget.OnKey(in InputRecord record)
    {
        if (!IsEdited || !CanBeUsed) return;
        if (Lines == LineMode.One && record is { Kind: InputKind.KeyDown, Key: KeyCode.Return or KeyCode.KeypadEnter })
        {
            EventSystem.Focus(null);
            return;
        }
        var last = Text;
        // Show runs even if Validate throws, so the label matches whatever the editor holds by
        // then; Changed is not raised in that case.
        try { Edit(record); }
        finally
        {
            if (Text != last)
            {
                // Both values belong to the old layout. When only the caret has moved, they keep
                // what MoveTo or MoveLines has set.
                _atEnd = false;
                _column = float.NaN;
            }
            Show();
        }
        if (Text != last) Changed.Invoke(Text);
    }

    void Edit(in InputRecord record)
    {
        // Set anew for each record, so a changed rule or Validate applies from the next key on.
        Editor.Filter = Allowed == CharacterRule.Any && Validate is null ? null : Accept;
        if (record.Kind == InputKind.Text) Editor.Enter(record.Text);
        else if (record.WithControl) PressShortcut(record);
        else Press(record);
    }

    void Press(in InputRecord record)
    {
        // Without shift, an arrow key first moves the caret to that end of the selection.
        var collapses = Editor.HasSelection && !record.WithShift;
        switch (record.Key)
        {
            // Reached only with many lines, because OnKey ends the editing of a single line at
            // this key.
            case KeyCode.Return or KeyCode.KeypadEnter: Editor.Enter("\n"); break;
            case KeyCode.Backspace: Editor.Delete(Editor.Before(Editor.Caret)); break;
            case KeyCode.Delete: Editor.Delete(Editor.After(Editor.Caret)); break;
            case KeyCode.Left: MoveTo(collapses ? Editor.SelectionStart : Editor.Before(Editor.Caret), record.WithShift); break;
            case KeyCode.Right: MoveTo(collapses ? Editor.SelectionEnd : Editor.After(Editor.Caret), record.WithShift); break;
            case KeyCode.Up: MoveLines(-1, record.WithShift); break;
            case KeyCode.Down: MoveLines(1, record.WithShift); break;
            case KeyCode.PageUp: MoveLines(-LinesInView, record.WithShift); break;
            case KeyCode.PageDown: MoveLines(LinesInView, record.WithShift); break;
            case KeyCode.Home: MoveTo(StartOfLine(LineOfCaret), record.WithShift); break;
            case KeyCode.End: MoveTo(EndOfLine(LineOfCaret), record.WithShift, LineOfCaret); break;
        }
    }

    void PressShortcut(in InputRecord record)
    {
        switch (record.Key)
        {
            case KeyCode.A: Editor.SelectAll(); break;
            // A password can't be copied or cut, but pasting into it works.
            case KeyCode.C when ShowsAs == Display.Plain: Editor.Copy(); break;
            case KeyCode.X when ShowsAs == Display.Plain: Editor.Cut(); break;
            case KeyCode.V: Editor.Paste(); break;
            case KeyCode.Backspace: Editor.Delete(Editor.Before(Editor.Caret, true)); break;
            case KeyCode.Delete: Editor.Delete(Editor.After(Editor.Caret, true)); break;
            // Unlike in Press, the move starts at the caret even when something is selected.
            case KeyCode.Left: MoveTo(Editor.Before(Editor.Caret, true), record.WithShift); break;
            case KeyCode.Right: MoveTo(Editor.After(Editor.Caret, true), record.WithShift); break;
            case KeyCode.Home: MoveTo(0, record.WithShift); break;
            case KeyCode.End: MoveTo(Text.Length, record.WithShift); break;
        }
    }

    char Accept(string text, int position, char character)
    {
        var allowed = Allowed switch
        {
            CharacterRule.Integer => IsNumberPart(text, position, character, false),
            CharacterRule.Decimal => IsNumberPart(text, position, character, true),
            CharacterRule.LettersAndDigits => char.IsAsciiLetterOrDigit(character),
            _ => true,
        };
        // Validate sees only characters that the rule allows, and its own '\0' also refuses.
        return !allowed ? '\0' : Validate?.Invoke(text, position, character) ?? character;
    }

    static bool IsNumberPart(string text, int position, char character, bool isDecimal)
    {
        if (character == '-') return position == 0 && !text.Contains('-');
        // Nothing may be put before a minus sign: in "-5", a 3 is refused at position 0 but gives
        // "-35" at position 1.
        var standsBeforeSign = position == 0 && text.StartsWith('-');
        return !standsBeforeSign && (char.IsAsciiDigit(character) || isDecimal && character == '.' && !text.Contains('.'));
    }
}
