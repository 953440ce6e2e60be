using Engine;

namespace KZ;

/// <summary>Feeds the minutes that a chapter has lasted into a sound parameter. It disables itself when its duration is over.</summary>
public sealed class ChapterSoundRTPCHelper : ScriptComponent
{
    const float SECONDS_IN_A_MINUTE = 60;

    /// <summary>The names of the two parameters. The scripts choose them.</summary>
    public static string sSoundTypeRTPC = "", sSoundDurationRTPC = "";

    public int soundType;

    /// <summary>In seconds: for how long the parameter is updated, and how often.</summary>
    public float adjustDuration, adjustInterval;

    /// <summary>Seconds since <see cref="SetConfig"/>, and since the last update.</summary>
    float _allDuration, _curDuration;

    static ChapterSoundRTPCHelper() => Game.Ended += static () => InitConfigRtpcName("", "");

    public static void InitConfigRtpcName(string type, string duration)
    {
        sSoundTypeRTPC = type;
        sSoundDurationRTPC = duration;
    }

    /// <summary>Starts counting from zero. It doesn't enable the component.</summary>
    public void SetConfig(int type, float duration, float interval)
    {
        soundType = type;
        adjustDuration = duration;
        adjustInterval = interval;
        _allDuration = _curDuration = 0;
        WwiseHelper.SetRTPCValue(sSoundTypeRTPC, type, null);
        WwiseHelper.SetRTPCValue(sSoundDurationRTPC, 0, null);
    }

    protected override void FrameStep()
    {
        if (adjustDuration <= 0 || _allDuration > adjustDuration)
        {
            Enabled = false;
            return;
        }
        _allDuration += Time.Delta;
        _curDuration += Time.Delta;
        if (_curDuration < adjustInterval) return;
        _curDuration -= adjustInterval;
        WwiseHelper.SetRTPCValue(sSoundDurationRTPC, _allDuration / SECONDS_IN_A_MINUTE, null);
    }

    protected override void DisableStep() => adjustDuration = 0;
}
