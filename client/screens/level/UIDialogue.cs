using System;
using System.Collections;
using Engine;
using Engine.UI;

namespace KZ;

/// <summary>One line of a dialogue, typed out between the portraits of those who talk. The first tap completes it, the next goes on.</summary>
public sealed class UIDialogue : UIBaseView
{
    /// <summary>Left and right. Each array of the template has an entry for each of them.</summary>
    const int speakerCount = 2;

    public Label contentText = null!, charNameText = null!;

    /// <summary>The portraits, and the glow that marks the speaker.</summary>
    public SceneObject[] charArray = [], glowArray = [];

    public Image[] headImageArray = [];

    /// <summary>The pause after each letter, in seconds; a frame passes in any case.</summary>
    public float writeSpeed = 0.1f;

    SDLevelDialogue? _dialogue;
    Action? _nextDelegate;
    int _written;
    bool _writeFinish;

    /// <summary>The callback is called once, when the player has read the line.</summary>
    public void Set(SDLevelDialogue dialogue, Action? nextCallback)
    {
        _dialogue = dialogue;
        _nextDelegate = nextCallback;
        UpdateView();
    }

    [Message]
    public void OnClickNext()
    {
        if (!_writeFinish)
        {
            _writeFinish = true;
            return;
        }
        var next = _nextDelegate;
        _nextDelegate = null;
        next?.Invoke();
    }

    /// <summary>Goes on with a line whose typing ended because a battle has hidden the view.</summary>
    protected override void EnableStep()
    {
        if (_dialogue is { } line) Run(Write(line.DialogueText));
    }

    protected override void UpdateView()
    {
        base.UpdateView();
        if (_dialogue is not { } line) return;
        ShowSpeaker(0, line.LeftCharacterModel);
        ShowSpeaker(1, line.RightCharacterModel);
        for (var i = 0; i < speakerCount; i++) glowArray[i].SetActive(line.CurSpeaker == i + 1);
        charNameText.Text = "";
        charNameText.Alignment = line.CurSpeaker == speakerCount ? TextAnchor.MiddleRight : TextAnchor.MiddleLeft;
        Run(Write(line.DialogueText));
    }

    /// <summary>Hides the portrait when the line has no character on that side, or no picture for it.</summary>
    void ShowSpeaker(int side, int model)
    {
        var picture = model > 0 ? ResourcesLoad.LoadObject(SDCharacterModel.GetElement(model)?.DialogueHeadPath, typeof(Sprite)) as Sprite : null;
        headImageArray[side].Sprite = picture;
        charArray[side].SetActive(picture);
    }

    IEnumerator Write(string line)
    {
        while (_written < line.Length)
        {
            if (_writeFinish)
            {
                contentText.Text = line;
                yield break;
            }
            contentText.Text += line[_written++];
            _writeFinish = _written == line.Length;
            yield return null;
            if (writeSpeed > 0) yield return new Seconds(writeSpeed);
        }
    }
}
