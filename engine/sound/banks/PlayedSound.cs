namespace Engine;

/// <summary>A sound that an event has started.</summary>
sealed record PlayedSound(BankedSound Sound, Posting Posting, Voice Voice)
{
    /// <summary>Compares by reference, because all destroyed objects are equal to each other.</summary>
    public bool IsOn(SceneObject target) => ReferenceEquals(Posting.Object, target);

    public void Do(SoundAction action, float milliseconds)
    {
        var seconds = milliseconds / 1000;
        if (action == SoundAction.Stop) Voice.Stop(seconds);
        else if (action == SoundAction.Pause) Voice.Pause(seconds);
        else Voice.Resume(seconds);
    }
}
