namespace KZ;

/// <summary>A control's sound, given by its event's name. It needs no scripts, so it works on the start screen too.</summary>
public class UISimplePlaySound : UIPlaySound
{
    public string eventName = "";

    public override void PlaySound()
    {
        if (Utils.IsSoundOn() && !string.IsNullOrEmpty(eventName)) WwiseHelper.Play(eventName, WwiseHelper.GetWwiseGlabal(), null);
    }
}
