using Engine;

namespace Reel.ActionClips;

/// <summary>A component on an actor that receives what the clips of a cutscene send.</summary>
public interface ReelActorEventInterface
{
    /// <summary>An event for the scripts, addressed by name.</summary>
    void OnLuaReelEvent(string evtType, string? param);

    void OnReelEvent(ActorEventType type, string? param);

    /// <param name="opCode">The number of a <see cref="ReelSoundCode"/>.</param>
    /// <param name="opParam">For playing, the volume in percent.</param>
    /// <param name="isGameObj">True posts on the receiver's own object, false on a shared one.</param>
    void OnWWiseAudio(string evtName, int opCode, int opParam, bool isGameObj);

    Transform? FindBindNodeByName(string nodeName);
    Transform[]? FindBindNodesByGroupName(string groupName);
    T? FindBindNodeByName<T>(string nodeName) where T : Component;
    T[]? FindBindNodesByGroupName<T>(string groupName) where T : Component;

    /// <summary>Whether this receiver accepts events at present.</summary>
    bool IsReelEventWorking();

    /// <summary>Mirrors a clip that plays an animation state: called when it is entered, then at each update.</summary>
    void OnStatePlayAnimatorStateClip(string clipName, bool isEnter, float delta);
}
