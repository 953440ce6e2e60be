/*
 * Cycles through the SDDynamicText rows for as long as its timeouts run. StartTicker begins the
 * loop, then ShowHint and HideHint schedule each other through PlayTicker. The row key outlives a
 * restart, so the loop goes on with the next hint.
 */
using System;
using Engine;
using Engine.UI;

namespace KZ;

// The hints, one after the other: each slides in, stays for its time, and slides out.
public sealed partial class UILevelControl
{
    const string AnimationShowClipName = "Show", AnimationHideClipName = "Hide";

    public Label dynamicText = null!;
    public ClipPlayer dynamicAnimation = null!;
    public AnimationClip dynamicTextShowClip = null!, dynamicTextHideClip = null!;

    /// <summary>The key of the next row.</summary>
    int _iCurDynamicIndex = 1;

    int _iDynamicCount;

    void StartTicker()
    {
        // A missing table counts as empty and starts no hint, which also keeps the modulo in
        // ShowHint from dividing by zero.
        _iDynamicCount = SDDynamicText.GetIntEleMap()?.Count ?? 0;
        dynamicAnimation.Add(dynamicTextShowClip, AnimationShowClipName);
        dynamicAnimation.Add(dynamicTextHideClip, AnimationHideClipName);
        if (_iDynamicCount > 0) ShowHint();
    }

    void ShowHint()
    {
        var row = SDDynamicText.GetElement(_iCurDynamicIndex);
        // The stay is counted from the start of the slide-in, so it includes that clip.
        PlayTicker(AnimationShowClipName, row?.StayTime ?? 0, HideHint);
        string[] lines = row?.DynamicText.Split('|', StringSplitOptions.RemoveEmptyEntries) ?? [];
        dynamicText.Text = string.Join('\n', lines) + '\n';
        // Keys must run from 1 without gaps: with 3 rows, 1 leads to 2, and 3 back to 1.
        _iCurDynamicIndex = _iCurDynamicIndex % _iDynamicCount + 1;
    }

    void HideHint() => PlayTicker(AnimationHideClipName, dynamicTextHideClip.Length, ShowHint);

    void PlayTicker(string clip, float seconds, System.Action then)
    {
        dynamicAnimation.Play(clip);
        // Drops the pending step, or a restart would leave two loops running.
        ITweenHelper.ClearTimeout(dynamicAnimation.Object);
        ITweenHelper.CreateTimeout(dynamicAnimation.Object, then, seconds);
    }
}
