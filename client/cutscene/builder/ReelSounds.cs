using System.Collections.Generic;
using Engine;
using Reel.ActionClips;

namespace KZ;

/// <summary>
/// The sounds of cutscenes on objects of the scripts. Their volume is a share of the player's, so while one plays, its object has its
/// own sound volume.
/// </summary>
static class ReelSounds
{
    /// <summary>How many posted events are still heard on each object.</summary>
    static readonly Dictionary<SceneObject, int> s_playing = [];

    static ReelSounds() => Game.Ended += s_playing.Clear;

    /// <summary>With sound switched off nothing begins, but what plays already can be stopped.</summary>
    /// <param name="opParam">For playing, the volume in percent of the player's.</param>
    public static void Do(string eventName, int opCode, int opParam, SceneObject target)
    {
        switch ((ReelSoundCode)opCode)
        {
            case ReelSoundCode.Play when Utils.IsSoundOn(): Play(eventName, opParam, target); break;
            case ReelSoundCode.Pause: WwiseHelper.Pause(eventName, target, 0); break;
            case ReelSoundCode.Resume: WwiseHelper.Resume(eventName, target, 0); break;
            case ReelSoundCode.Stop: WwiseHelper.Stop(eventName, target, 0); break;
        }
    }

    static void Play(string eventName, int percent, SceneObject target)
    {
        s_playing[target] = s_playing.GetValueOrDefault(target) + 1;
        WwiseHelper.SetSoundVolume(Utils.GetSoundVolume() * percent / 100, target);
        if (WwiseHelper.Play(eventName, target, _ => End(target)) == 0) End(target);
    }

    /// <summary>After the last sound, the player's volume applies again.</summary>
    static void End(SceneObject target)
    {
        if (--s_playing[target] > 0) return;
        s_playing.Remove(target);
        SoundEngine.ResetParameter(WwiseHelper.sSoundVolumeRTPC, target);
    }
}
