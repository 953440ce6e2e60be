using Engine;
using Engine.Pointers;
using Engine.UI;

namespace KZ;

/// <summary>
/// Plays a sound of the scripts' sound table when its object is clicked, enabled or disabled. List it before the object's button:
/// components receive a click in their order, and the button's listeners may lock the button or deactivate the object.
/// </summary>
public class UIPlaySound : ScriptComponent, IPointerClick
{
    public enum PlaySoundPhase { Click, Enable, Disable }

    public PlaySoundPhase playPhase;
    public string soundKey = "Button_Confirm";
    public string luaFunctionName = ScriptSounds.Function, luaTableKey = ScriptSounds.Field;

    Button? _button;

    public virtual void OnPointerClick(PointerData data)
    {
        var isRefused = data.Button != KeyCode.MouseLeft || (_button && !_button.CanBeUsed);
        if (playPhase == PlaySoundPhase.Click && !isRefused) PlaySound();
    }

    public virtual void PlaySound()
    {
        if (Utils.IsSoundOn() && ScriptSounds.EventOf(soundKey, luaFunctionName, luaTableKey) is { } eventName)
            WwiseHelper.Play(eventName, WwiseHelper.GetWwiseGlabal(), null);
    }

    protected override void CreateStep() => _button = Get<Button>();

    protected override void EnableStep()
    {
        if (playPhase == PlaySoundPhase.Enable) PlaySound();
    }

    protected override void DisableStep()
    {
        if (playPhase == PlaySoundPhase.Disable) PlaySound();
    }
}
