using Engine;

namespace KZ;

/// <summary>
/// Stops sounds when it is destroyed. Only those posted on its own object are reached, not those of a <see cref="UIPlaySound"/>.
/// </summary>
public class UIStopSound : ScriptComponent
{
    public string[] soundKeys = [];
    public string luaFunctionName = ScriptSounds.Function, luaTableKey = ScriptSounds.Field;

    public virtual void StopSound()
    {
        if (!Utils.IsSoundOn()) return;
        foreach (var key in soundKeys)
            if (ScriptSounds.EventOf(key, luaFunctionName, luaTableKey) is { } eventName) WwiseHelper.Stop(eventName, Object, 0);
    }

    protected override void DestroyStep() => StopSound();
}
