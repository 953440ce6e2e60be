using System.Collections.Generic;
using Engine;
using Engine.Pointers;
using Engine.UI;

namespace KZ;

/// <summary>Hands presses, clicks and drops on to what lies below its object.</summary>
public sealed class UIPassEventComponent : ScriptComponent, IPointerClick, IPointerDown, IPointerUp, IDrop
{
    /// <summary>How many images below get the event, at least one; -1 means all.</summary>
    public int PassCount = -1;

    public void OnPointerClick(PointerData data) => Pass(data);
    public void OnPointerDown(PointerData data) => Pass(data);
    public void OnPointerUp(PointerData data) => Pass(data);
    public void OnDrop(PointerData data) => Pass(data);

    void Pass(PointerData data)
    {
        foreach (var receiver in FindReceivers(data.Position)) EventSystem.Send(receiver, data.Kind, data);
    }

    /// <summary>From front to back, up to the next object that passes events itself.</summary>
    List<SceneObject> FindReceivers(Vector2 point)
    {
        var hits = new List<PointerHit>();
        EventSystem.FindAll(point, hits);
        var receivers = new List<SceneObject>();
        foreach (var hit in hits)
        {
            if (!hit.Object || hit.Object == Object) continue;
            if (hit.Object.Get<UIPassEventComponent>()) break;
            if (!hit.Object.Get<Image>()) continue;
            receivers.Add(hit.Object);
            if (PassCount >= 0 && receivers.Count >= PassCount) break;
        }
        return receivers;
    }
}
