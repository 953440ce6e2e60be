namespace Reel;

/// <summary>Enters its target when the time passes the target's start, reverses it on the way back, and updates it in between.</summary>
sealed class StartTimePointer(IDirectable target, EndTimePointer end) : IDirectableTimePointer
{
    float _lastTargetStartTime = target.startTime;

    public bool triggered { get; private set; }
    public float time => target.startTime;

    public void TriggerForward(float currentTime, float previousTime, Cutscene cutscene)
    {
        if (triggered || currentTime < target.startTime) return;
        triggered = true;
        var pass = cutscene.SamplePass;
        target.Call(DirectableCall.Enter);
        if (cutscene.SamplePass == pass) target.Call(DirectableCall.Update, target.LocalTime(currentTime), 0);
    }

    public void TriggerBackward(float currentTime, float previousTime, Cutscene cutscene)
    {
        if (!triggered || currentTime > 0 && currentTime >= target.startTime) return;
        triggered = false;
        target.Call(DirectableCall.Update, 0, target.LocalTime(previousTime));
        // The update may have played the cutscene forward again.
        if (!triggered) target.Call(DirectableCall.Reverse);
    }

    /// <summary>Called when the time jumps. Interrupts a target that has begun but not ended.</summary>
    /// <param name="passed">Whether the time is now behind all targets, or before them.</param>
    public void Jump(bool passed)
    {
        var isInside = triggered && !end.triggered;
        triggered = end.triggered = passed;
        if (isInside) target.Call(DirectableCall.Interrupt);
    }

    public void Update(float currentTime, float previousTime)
    {
        var start = target.startTime;
        var rootLength = target.root?.length ?? 0;
        if (currentTime >= start && !target.IsOver(currentTime) && currentTime > 0 && currentTime < rootLength)
        {
            // If the target's start has been moved since the last update, the previous time moves with it.
            var moved = start - _lastTargetStartTime;
            target.Call(DirectableCall.Update, target.LocalTime(currentTime), target.LocalTime(previousTime + moved));
            _lastTargetStartTime = start;
        }
        target.Call(DirectableCall.RootUpdated, currentTime, previousTime);
    }
}
