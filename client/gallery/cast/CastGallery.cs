using Engine;
using Engine.Scenes;
using Engine.UI;

namespace KZ;

/// <summary>
/// The tabs of a gallery with characters. Each loads the scene of its name, which has a <see cref="CastPage"/>.
/// The tabs outlive these scenes, and tick the managers as a game state does.
/// </summary>
public sealed class CastGallery : ScriptComponent
{
    public ToggleGroup tabs = null!;

    /// <summary>Where the tabs' scenes lie.</summary>
    public string folder = "";

    protected override void StartStep()
    {
        foreach (var tab in tabs.Object.GetAllBelow<Toggle>())
        {
            tab.Changed.Add(isOn => Open(tab, isOn));
            Open(tab, tab.Value);
        }
    }

    protected override void FrameStep()
    {
        KZEntityMgr.getInstance.TickObjects(Time.Delta);
        KZInterEventMgr.getInstance.TickEvents(Time.Delta);
        KZGameEffectMgr.getInstance.TickEffectInsts(Time.Delta);
        KZGameEffectTriggerPlayer.getInstance.OnTickPlayer(Time.Delta);
    }

    protected override void LateStep() => KZCameraManager.getInstance.UpdateCamera();

    void Open(Toggle tab, bool isOn)
    {
        if (isOn) SceneManager.Load($"{folder}/{tab.Name}");
    }
}
