namespace Reel;

/// <summary>A moment on a cutscene's timeline at which a group, track or clip begins or ends.</summary>
public interface IDirectableTimePointer
{
    float time { get; }
    void TriggerForward(float currentTime, float previousTime, Cutscene cutscene);
    void TriggerBackward(float currentTime, float previousTime, Cutscene cutscene);
    void Update(float currentTime, float previousTime);
}
