using System;
using System.Collections;
using Engine;

namespace Reel;

// Plays the cutscene: moves the time, frame by frame.
public sealed partial class Cutscene
{
    Routine? _routine;

    /// <summary>
    /// True after <see cref="RewindNoUndo"/> of a backward play, until the next sample. The clips are then treated as passed, which the
    /// next backward play needs, but there is nothing to undo.
    /// </summary>
    bool _isRewoundToEnd;

    /// <summary>Whether the time rises while playing. A negative speed turns a play around.</summary>
    bool IsRising => playingDirection == PlayingDirection.Forwards == playbackSpeed >= 0;

    public bool Play() => Play(0, length, defaultWrapMode, null, PlayingDirection.Forwards);
    public bool Play(Action? callback) => Play(0, callback);
    public bool Play(float startTime, Action? callback = null) =>
        Play(startTime, length, defaultWrapMode, callback, PlayingDirection.Forwards);

    public bool PlayReverse() => PlayReverse(0, length);
    public bool PlayReverse(float startTime, float endTime) =>
        Play(startTime, endTime, WrapMode.Once, null, PlayingDirection.Backwards);

    /// <summary>
    /// Plays a stretch of the timeline. A paused cutscene goes on instead, and ignores all arguments but the direction.
    /// </summary>
    /// <param name="callback">Called when the play stops. Without one that of an earlier play is called.</param>
    /// <returns>False, and nothing has changed, when the play is refused: the log tells why.</returns>
    public bool Play(float startTime, float endTime, WrapMode wrapMode, Action? callback, PlayingDirection playDirection)
    {
        if (!IsNumber(startTime, "start time") || !IsNumber(endTime, "end time")) return false;
        if (startTime > endTime && playDirection != PlayingDirection.Backwards)
        {
            ReelLogger.LogError("End Time must be greater than Start Time.", this);
            return false;
        }
        if (isActive && isPaused)
        {
            ReelLogger.LogWarning("Play called on a Paused cutscene. Cutscene will now resume instead.", this);
            playingDirection = playDirection;
            isPaused = false;
            return true;
        }
        if (isActive)
        {
            ReelLogger.LogWarning("Cutscene is already Running.", this);
            return false;
        }
        if (!Object.ActiveInScene || !Enabled)
        {
            ReelLogger.LogError("The cutscene can't be played: its object isn't active", this);
            return false;
        }

        var isForwards = playDirection == PlayingDirection.Forwards;
        if (isForwards && _isRewoundToEnd) JumpTo(0);
        playTimeStart = 0;
        playTimeEnd = endTime;
        playTimeStart = startTime;
        currentTime = startTime;
        playingDirection = playDirection;
        playingWrapMode = wrapMode;
        if (isForwards && currentTime >= playTimeEnd) currentTime = playTimeStart;
        if (!isForwards && currentTime <= playTimeStart) currentTime = playTimeEnd;

        isActive = true;
        isPaused = false;
        if (callback is not null) OnStop = callback;
        _routine?.Stop();
        _routine = Run(Advance());
        OnCutsceneStarted?.Invoke(this);
        return true;
    }

    public void Pause() => isPaused = true;
    public void Resume() => isPaused = false;

    public void Stop() => Stop(defaultStopMode);

    public void Stop(StopMode stopMode)
    {
        if (!isActive)
        {
            ReelLogger.LogWarning("Called Stop on a non-active cutscene", this);
            return;
        }
        isActive = isPaused = false;
        _routine?.Stop();
        SamplePass++;
        // A hook of the last sample may start the next play, which sets its own callback.
        var callback = OnStop;
        if (stopMode == StopMode.Rewind) Sample(playingDirection == PlayingDirection.Forwards ? playTimeStart : playTimeEnd);
        else if (stopMode != StopMode.Hold) Sample(IsRising ? playTimeEnd : playTimeStart);
        if (stopMode == StopMode.SkipRewindNoUndo) RewindNoUndo();

        OnCutsceneStopped?.Invoke(this);
        // The caller goes on after a failure: it may be about to destroy the cutscene or to begin the next play.
        try { callback?.Invoke(); }
        catch (Exception e) { Log.Exception(e, ReelLogger.PathOf(this)); }
    }

    /// <summary>Goes back to the start and undoes what the clips did.</summary>
    public void Rewind()
    {
        if (isActive) Stop(StopMode.Rewind);
        else if (_isRewoundToEnd) JumpTo(0);
        else Sample(0);
    }

    /// <summary>Goes back to the start, where the next play begins afresh. The actors keep what the cutscene did to them.</summary>
    public void RewindNoUndo()
    {
        if (isActive) Stop(StopMode.Hold);
        var isForwards = playingDirection == PlayingDirection.Forwards;
        JumpTo(isForwards ? 0 : length);
        _isRewoundToEnd = !isForwards;
    }

    public void SkipAll()
    {
        if (isActive) Stop(StopMode.Skip);
        else Sample(length);
    }

    /// <summary>Moves the time and samples in each frame, until the play stops.</summary>
    IEnumerator Advance()
    {
        yield return Wait.FrameEnd;
        Sample();
        while (isActive)
        {
            if (updateMode == UpdateMode.AnimatePhysics) yield return Wait.Physics;
            if (!isPaused && !MoveTime()) yield break;
            Sample();
            yield return null;
        }
    }

    /// <summary>Moves the time by one frame. False when the play has reached its end.</summary>
    bool MoveTime()
    {
        var seconds = updateMode switch
        {
            UpdateMode.AnimatePhysics => Time.FixedDelta,
            UpdateMode.UnscaledTime => Time.RealDelta,
            _ => Time.Delta,
        };
        var isRising = IsRising;
        currentTime += seconds * (playingDirection == PlayingDirection.Forwards ? playbackSpeed : -playbackSpeed);
        var isAtEnd = currentTime >= playTimeEnd;
        var isAtStart = currentTime <= playTimeStart;
        switch (playingWrapMode)
        {
            case WrapMode.Once when isRising ? isAtEnd : isAtStart:
                Stop();
                return false;
            // The smallest float keeps a time that starts again at 0 above 0, where a sample would rewind the cutscene.
            case WrapMode.Loop when isRising ? isAtEnd : isAtStart:
                currentTime = isRising ? playTimeStart + float.Epsilon : playTimeEnd - float.Epsilon;
                break;
            case WrapMode.PingPong when isAtEnd || isAtStart:
                currentTime = isAtStart ? playTimeStart + float.Epsilon : playTimeEnd - float.Epsilon;
                playingDirection = isAtStart == playbackSpeed >= 0 ? PlayingDirection.Forwards : PlayingDirection.Backwards;
                break;
        }
        return true;
    }

    /// <summary>Ends a play without a callback, because the cutscene was switched off or is being destroyed.</summary>
    void Abandon()
    {
        isActive = isPaused = false;
        _routine?.Stop();
        JumpTo(0);
    }
}
