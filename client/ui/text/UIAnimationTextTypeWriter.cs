using System;
using Engine;
using Engine.UI;
using KZ;
using Veltra.Framework;

/// <summary>Types the text of the label beside it, character by character.</summary>
public sealed class UIAnimationTextTypeWriter : ScriptComponent
{
    public enum TypeWriterType { ONECE, LOOP }

    public TypeWriterType wordsType = TypeWriterType.LOOP;

    /// <summary>Characters in a second, despite its name.</summary>
    public float wordsPerMin = 15;

    public bool autoPlay;

    /// <summary>All of the text. When it is empty at first, that of the label.</summary>
    public string originalString = "";

    Label? _pText;
    TypewriterText? _text;
    bool _isPlay;

    /// <summary>Seconds since the first character was typed, and how many are shown; -1 before the first step.</summary>
    float _duration;
    int _shown;

    /// <summary>The text that is being typed goes on until its end.</summary>
    public void SetText(string? value) => originalString = value ?? "";

    /// <summary>Types the text from its start.</summary>
    [Message]
    public void Play()
    {
        if (!_pText) return;
        _pText.Text = "";
        _text = new(originalString);
        _isPlay = true;
        ToStart();
    }

    [Message]
    public void Pause() => _isPlay = false;

    [Message]
    public void Resume() => _isPlay = true;

    /// <summary>Shows all of the text.</summary>
    [Message]
    public void Stop()
    {
        if (_pText) Show(originalString);
        _text = null;
        _isPlay = false;
    }

    public bool IsPlaying() => _isPlay && _text is not null;

    protected override void CreateStep()
    {
        _pText = Get<Label>();
        if (!_pText)
        {
            Log.Error($"{GOUtil.GetAllPath(Object)}: {nameof(UIAnimationTextTypeWriter)} has no label beside it");
            return;
        }
        if (originalString == "") originalString = _pText is EmojiText.EmojiText rich ? rich.Source : _pText.Text;
        _pText.Text = "";
        if (autoPlay) Play();
    }

    protected override void FrameStep()
    {
        if (!_isPlay || _text is null || !_pText) return;
        _duration += Time.Delta;
        var count = (int)(_duration * wordsPerMin);
        if (count >= _text.Length - 1)
        {
            Show(originalString);
            _isPlay = wordsType == TypeWriterType.LOOP;
            ToStart();
        }
        else if (count != _shown)
        {
            _shown = count;
            Show(_text.First(count));
        }
    }

    void Show(string text)
    {
        if (_pText is EmojiText.EmojiText rich) rich.ShowTyped(text);
        else _pText!.Text = text;
    }

    void ToStart()
    {
        _duration = 0;
        _shown = -1;
    }
}
