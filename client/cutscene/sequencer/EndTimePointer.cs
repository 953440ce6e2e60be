namespace Reel;

/// <summary>Ends its target when the time passes the target's end, and enters it again on the way back.</summary>
sealed class EndTimePointer(IDirectable target) : IDirectableTimePointer
{
    public bool triggered { get; set; }
    public float time => target.endTime;

    public void TriggerForward(float currentTime, float previousTime, Cutscene cutscene)
    {
        var rootLength = cutscene.length;
        var rootIsOver = currentTime == rootLength && target.startTime < rootLength;
        if (triggered || !rootIsOver && !target.IsOver(currentTime)) return;
        var pass = cutscene.SamplePass;
        target.Call(DirectableCall.Update, target.Span(), target.LocalTime(previousTime));
        // The update may have stopped or rewound the cutscene, which then has ended the target too.
        if (cutscene.SamplePass != pass) return;
        triggered = true;
        target.Call(DirectableCall.Exit);
    }

    public void TriggerBackward(float currentTime, float previousTime, Cutscene cutscene)
    {
        if (!triggered || currentTime == cutscene.length || currentTime > 0 && target.IsOver(currentTime)) return;
        triggered = false;
        var pass = cutscene.SamplePass;
        target.Call(DirectableCall.ReverseEnter);
        if (cutscene.SamplePass == pass) target.Call(DirectableCall.Update, target.LocalTime(currentTime), target.Span());
    }

    /// <summary>Only start pointers are updated.</summary>
    void IDirectableTimePointer.Update(float currentTime, float previousTime) { }
}
