using System;
using Engine;
using Reel;

namespace KZ;

// The Play methods return false when the play is refused; true when it has started, or will start once the cutscene has loaded.
public sealed partial class ReelAdaptor
{
    /// <summary>Passed instead of null, for which the cutscene would call the callback of its last play.</summary>
    static readonly Action s_noCallback = static () => { };

    /// <summary>Whether to play as soon as the cutscene is ready; and which section, or all when it is empty.</summary>
    bool _bIsAutoPlay;

    string _sDefaultSection = "";
    WrapMode _sDefaultWrapMode = WrapMode.Once;
    Action? _pFinishCallback, _pStartCallback;
    float _fReelLength;

    /// <summary>The seconds that the last <see cref="PlayWithTime"/> left out at either end.</summary>
    float _fPlayStartDeltaTime, _fPlayEndDeltaTime;

    /// <summary>True while a play is ended to make room for another. Its finish callback can't start a third one then.</summary>
    bool _isEnding;

    /// <summary>Null while the cutscene or its record is missing.</summary>
    Cutscene? ReadyCutscene => !_bIsBuildReel || _pReelData is not null ? _pCutscene : null;

    public void SetAutoPlay() => _bIsAutoPlay = true;

    /// <summary>Only used for the play that <see cref="SetAutoPlay"/> requests.</summary>
    public void SetPlaySection(string section) => _sDefaultSection = section;

    /// <inheritdoc cref="SetPlaySection"/>
    public void SetPlayMode(bool isLoop) => _sDefaultWrapMode = isLoop ? WrapMode.Loop : WrapMode.Once;

    /// <inheritdoc cref="SetPlaySection"/>
    public void SetFinishCallback(Action? callback) => _pFinishCallback = callback;

    /// <summary>Called after each play has started, until <see cref="Stop"/>.</summary>
    public void SetStartCallback(Action? callback) => _pStartCallback = callback;

    /// <summary>The length of the play that started last.</summary>
    public float GetReelLength() => _fReelLength;

    /// <summary>-1 without a cutscene.</summary>
    public float GetPlayRemainingTime() => _pCutscene ? _pCutscene.remainingTime : -1;

    /// <summary>-1 for an unknown section, or without a cutscene.</summary>
    public float GetSectionLength(string section) => _pCutscene ? _pCutscene.GetSectionLength(section) : -1;

    /// <summary>Plays the whole cutscene once.</summary>
    public bool Play(Action? finishCallback = null) => PlayWithTime("", 0, 0, finishCallback);

    /// <summary>Plays a section, or all when there is none of that name, but leaves out some seconds at its start and end.</summary>
    public bool PlayWithTime(string? section, float startDelta, float endDelta, Action? finishCallback = null) =>
        PlayWithTime(section ?? "", startDelta, endDelta, WrapMode.Once, finishCallback);

    /// <summary>Plays a section once. It may take the place of a loop, but not of another single play.</summary>
    public bool PlayWithSection(string section, Action? finishCallback = null) => PlaySection(section, WrapMode.Once, finishCallback);

    /// <summary>Repeats a section until the next play. It takes the place of a single play, whose finish callback is called.</summary>
    public bool PlayWithSectionLoop(string section) => PlaySection(section, WrapMode.Loop, null);

    /// <summary>Ends the play, whose finish callback is called.</summary>
    public void Stop()
    {
        _bIsAutoPlay = false;
        _pStartCallback = null;
        _pFinishCallback = null;
        if (_pCutscene && _pCutscene.isActive) _pCutscene.Stop();
    }

    /// <summary>Goes back to the start and undoes what the clips did.</summary>
    public void Rewind()
    {
        if (_pCutscene) _pCutscene.Rewind();
    }

    /// <summary>Goes back to the start, but the actors stay as they are.</summary>
    public void RewindNoUndo()
    {
        if (_pCutscene) _pCutscene.RewindNoUndo();
    }

    void AutoPlay()
    {
        if (!_bIsAutoPlay) return;
        if (_sDefaultSection == "" || _fPlayStartDeltaTime != 0 || _fPlayEndDeltaTime != 0)
            PlayWithTime(_sDefaultSection, _fPlayStartDeltaTime, _fPlayEndDeltaTime, _sDefaultWrapMode, _pFinishCallback);
        else PlaySection(_sDefaultSection, _sDefaultWrapMode, _pFinishCallback);
    }

    bool PlayWithTime(string section, float startDelta, float endDelta, WrapMode wrapMode, Action? finishCallback)
    {
        _fPlayStartDeltaTime = startDelta;
        _fPlayEndDeltaTime = endDelta;
        var cutscene = ReadyCutscene;
        if (!cutscene) return PlayLater(section, wrapMode, finishCallback);
        if (cutscene.isActive) return false;

        // An empty name means the whole cutscene, even if one of its sections has no name.
        var found = section == "" ? null : cutscene.GetSectionByName(section);
        var start = (found?.time ?? 0) + startDelta;
        var end = (found is null ? cutscene.length : found.time + cutscene.GetSectionLength(section)) - endDelta;
        return Start(cutscene, end - start, wrapMode, finishCallback, callback =>
            cutscene.Play(start, end, wrapMode, callback, Cutscene.PlayingDirection.Forwards));
    }

    bool PlaySection(string section, WrapMode wrapMode, Action? finishCallback)
    {
        _fPlayStartDeltaTime = _fPlayEndDeltaTime = 0;
        var cutscene = ReadyCutscene;
        if (!cutscene) return PlayLater(section, wrapMode, finishCallback);
        if (cutscene.isActive && cutscene.playingWrapMode == wrapMode) return false;

        if (cutscene.GetSectionByName(section) is not { } found)
        {
            Log.Error($"{_sReelPath} has no section \"{section}\"");
            return false;
        }
        return Start(cutscene, cutscene.GetSectionLength(section), wrapMode, finishCallback, callback =>
            cutscene.PlaySection(found, wrapMode, callback));
    }

    bool PlayLater(string section, WrapMode wrapMode, Action? finishCallback)
    {
        if (!_bIsAsync || _bIsDestroy) return false;
        _bIsAutoPlay = true;
        _sDefaultSection = section;
        _sDefaultWrapMode = wrapMode;
        _pFinishCallback = finishCallback;
        return true;
    }

    bool Start(Cutscene cutscene, float length, WrapMode wrapMode, Action? finishCallback, Func<Action, bool> play)
    {
        if (_isEnding) return false;
        EndPlay(cutscene, Cutscene.StopMode.Rewind);
        // New tags, and the clips of earlier sections, only take effect in a play that starts at the time 0.
        cutscene.Rewind();
        // A loop has no finish callback.
        if (!play(wrapMode == WrapMode.Once && finishCallback is not null ? finishCallback : s_noCallback)) return false;
        _fReelLength = length;
        _pStartCallback?.Invoke();
        return true;
    }

    void EndPlay(Cutscene cutscene, Cutscene.StopMode stopMode)
    {
        if (!cutscene.isActive) return;
        _isEnding = true;
        try { cutscene.Stop(stopMode); }
        finally { _isEnding = false; }
    }
}
