using System;
using System.Collections.Generic;
using System.Linq;
using Engine;

namespace Reel;

// Samples the cutscene: tells the groups, tracks and clips the current time.
public sealed partial class Cutscene
{
    /// <summary>The starts and ends of groups, tracks and clips in the order of time; null until first built.</summary>
    List<IDirectableTimePointer>? timePointers;

    /// <summary>The starts alone, in the order in which they were built.</summary>
    List<StartTimePointer> unsortedStartTimePointers = [];

    Dictionary<SceneObject, bool>? affectedLayerGOStates;

    /// <summary>Whether the time pointers were built ahead of the play.</summary>
    bool preInitialized;

    /// <summary>True from the first sample between start and end to the first one outside.</summary>
    bool _isRootEnabled;

    /// <summary>The direction of a pass that a hook ended early, 1 or -1. The next sample of that time completes it.</summary>
    int _unfinished;

    /// <summary>Changes when a hook samples or stops the cutscene, which ends the pass that called the hook.</summary>
    internal int SamplePass { get; private set; }

    /// <summary>Builds the time pointers now, so that the first sample of a play needn't. Tags that are set later have no effect.</summary>
    public void PreInitialize()
    {
        InitializeTimePointers();
        preInitialized = true;
    }

    public void Sample() => Sample(currentTime);

    public void Sample(float time)
    {
        currentTime = time;
        time = currentTime;
        var previous = previousTime;
        var direction = time.CompareTo(previous);
        if (direction == 0) direction = _unfinished;
        var isOutside = time == 0 || time == length;
        if (isOutside && direction == 0) return;
        _isRewoundToEnd = false;

        if (!preInitialized && time > 0 && previous == 0) InitializeTimePointers();
        if (!isOutside) EnableRoot();

        // Stored before the pass, because its hooks may sample the cutscene themselves.
        previousTime = time;
        _unfinished = direction;
        if (!Pass(time, previous, direction)) return;
        _unfinished = 0;
        if (isOutside) DisableRoot();
    }

    /// <summary>Does nothing: only an editor needs it.</summary>
    public void ReSample() { }

    /// <summary>Calls the hooks that are due. False when one has sampled or stopped the cutscene, which ends this pass at once.</summary>
    bool Pass(float time, float previous, int direction)
    {
        if (timePointers is not { } pointers) return true;
        var starts = unsortedStartTimePointers;
        var pass = ++SamplePass;
        for (var i = 0; direction > 0 && i < pointers.Count; i++)
        {
            pointers[i].TriggerForward(time, previous, this);
            if (SamplePass != pass) return false;
        }
        for (var i = pointers.Count - 1; direction < 0 && i >= 0; i--)
        {
            pointers[i].TriggerBackward(time, previous, this);
            if (SamplePass != pass) return false;
        }
        foreach (var start in starts)
        {
            start.Update(time, previous);
            if (SamplePass != pass) return false;
        }
        return true;
    }

    void InitializeTimePointers()
    {
        JumpPointers(false);
        var pointers = new List<IDirectableTimePointer>();
        var starts = new List<StartTimePointer>();
        for (var g = groups.Count - 1; g >= 0; g--)
        {
            var group = groups[g];
            if (!group.TryInitialize()) continue;
            var (groupStart, groupEnd) = PointersOf(group);
            pointers.Add(groupStart);
            for (var t = group.tracks.Count - 1; t >= 0; t--)
            {
                var track = group.tracks[t];
                if (!track.isActiveParam(cutsceneTags) || !track.TryInitialize()) continue;
                var (trackStart, trackEnd) = PointersOf(track);
                pointers.Add(trackStart);
                foreach (var clip in track.clips)
                {
                    if (!clip.TryInitialize()) continue;
                    var (clipStart, clipEnd) = PointersOf(clip);
                    pointers.Add(clipStart);
                    pointers.Add(clipEnd);
                    starts.Add(clipStart);
                }
                starts.Add(trackStart);
                pointers.Add(trackEnd);
            }
            starts.Add(groupStart);
            pointers.Add(groupEnd);
        }
        // A clip that ends with the cutscene may end a rounding error later, and must still be over before the camera's track is.
        timePointers = [.. pointers.OrderBy(pointer => Math.Min(pointer.time, length))];
        unsortedStartTimePointers = starts;
    }

    static (StartTimePointer, EndTimePointer) PointersOf(IDirectable target)
    {
        var end = new EndTimePointer(target);
        return (new(target, end), end);
    }

    /// <summary>Moves the time without undoing anything. Groups, tracks and clips that have begun but not ended are interrupted.</summary>
    void JumpTo(float time)
    {
        JumpPointers(time > 0);
        DisableRoot();
        currentTime = time;
        previousTime = currentTime;
        _isRewoundToEnd = false;
    }

    void JumpPointers(bool passed)
    {
        SamplePass++;
        _unfinished = 0;
        foreach (var start in unsortedStartTimePointers) start.Jump(passed);
    }

    void EnableRoot()
    {
        if (_isRootEnabled) return;
        _isRootEnabled = true;
        if (explicitActiveLayers) ShowActiveLayers();
        // Creates the overlay now, so that the first shot needn't.
        _ = DirectorGUI.current;
        foreach (var directable in _directables) directable.Call(DirectableCall.RootEnabled);
    }

    void DisableRoot()
    {
        if (!_isRootEnabled) return;
        _isRootEnabled = false;
        RestoreLayers();
        foreach (var directable in _directables) directable.Call(DirectableCall.RootDisabled);
    }

    void ShowActiveLayers()
    {
        affectedLayerGOStates = [];
        foreach (var root in Object.Scene?.RootObjects ?? [])
            foreach (var transform in root.GetAllBelow<Transform>(inactive: true))
                if (activeLayers.Contains(transform.Object.Layer)) affectedLayerGOStates[transform.Object] = transform.Object.Active;
        foreach (var obj in affectedLayerGOStates.Keys) obj.SetActive(true);
    }

    void RestoreLayers()
    {
        if (affectedLayerGOStates is not { } states) return;
        affectedLayerGOStates = null;
        foreach (var (obj, wasActive) in states)
            if (obj) obj.SetActive(wasActive);
    }
}
