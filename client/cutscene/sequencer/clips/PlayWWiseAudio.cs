using System;
using Engine;

namespace Reel.ActionClips;

/// <summary>Has its actor post a sound event.</summary>
public sealed class PlayWWiseAudio() : TimedClip(0.5f)
{
    public string audioEventName = "";
    public bool isStopOnExit;
    public float volume = 1;

    /// <summary>Only stored.</summary>
    public float stereoPan;

    /// <summary>Whether the sound belongs to the actor's object, not to a shared one.</summary>
    public bool isOnActor;

    public override bool isValid => audioEventName != "";
    public override string info => $"<i>'{audioEventName}'</i>";

    ReelActorEventInterface? Receiver => actor ? actor.Get<ReelActorEventInterface>() : null;

    protected override void OnEnter()
    {
        var percent = (int)MathF.Floor(volume * 100);
        if (Receiver is { } receiver) receiver.OnWWiseAudio(audioEventName, (int)ReelSoundCode.Play, percent, isOnActor);
        else Log.Warning("Reel play WWise audio error ReelActorEventInterface not found.");
    }

    protected override void OnExit()
    {
        if (_isEnterActionClip) Stop();
    }

    /// <summary>Plays the sound again, unless the time also goes back over the clip's start.</summary>
    protected override void OnReverseEnter()
    {
        if (root is { } director && director.currentTime > startTime) OnEnter();
    }

    protected override void OnReverse() => Stop();
    protected override void OnInterrupt() => Stop();

    void Stop()
    {
        if (isStopOnExit) Receiver?.OnWWiseAudio(audioEventName, (int)ReelSoundCode.Stop, 0, isOnActor);
    }
}
