using System.Collections.Generic;

namespace KZ;

/// <summary>One frame of an interaction event: up to two parts, which run one after the other.</summary>
public sealed class KZInterEventFrame
{
    readonly List<KZInterEventFramePart> _allParts = [];

    /// <summary>They differ when the next tick is to enter a part.</summary>
    int _iCurPartIndex = -1, _iNextPartIndex;

    public bool FrameIsDone { get; private set; }
    public SDInterEventFrame FrameSD { get; private set; } = null!;

    public KZInterEventContext? eventContext => KZInterEventMgr.getInstance.eventContext;

    public void SetFrameIsDone(bool isDone) => FrameIsDone = isDone;

    public void InitFrameWithSD(SDInterEventFrame frame)
    {
        FrameSD = frame;
        _iCurPartIndex = -1;
        _iNextPartIndex = 0;
        var hasFirst = !SDHelper.GetSDIsZeroString(frame.Part1ID);
        var hasSecond = !SDHelper.GetSDIsZeroString(frame.Part2ID);
        if (hasFirst) AddOneFramePart(frame.Part1ID);
        if (hasSecond) AddOneFramePart(frame.Part2ID);
        if (!hasFirst && !hasSecond) Logger.LogErr($"{nameof(SDInterEventFrame)} {frame.ID} has no parts");
    }

    /// <summary>An id without a row is logged and adds nothing.</summary>
    public void AddOneFramePart(string partId)
    {
        var part = new KZInterEventFramePart();
        if (part.InitWithData(SDInterEventPart.GetElement(partId).OrLog(partId))) _allParts.Add(part);
    }

    /// <summary>Enters at most one part; the tick that enters it adds no time to it.</summary>
    public void OnTickFrame(float dt)
    {
        if (_iNextPartIndex >= _allParts.Count)
        {
            SetFrameIsDone(true);
            return;
        }
        var part = _allParts[_iNextPartIndex];
        if (_iCurPartIndex == _iNextPartIndex) part.OnTickPart(dt);
        else
        {
            _iCurPartIndex = _iNextPartIndex;
            part.SetFrameObj(this);
            part.OnPartEnter();
        }
        if (!part.IsPartDone) return;
        part.OnPartExit();
        part.SetFrameObj(null);
        DoNextPart();
    }

    public void DoNextPart()
    {
        _iNextPartIndex++;
        if (_iNextPartIndex >= _allParts.Count) SetFrameIsDone(true);
    }
}
