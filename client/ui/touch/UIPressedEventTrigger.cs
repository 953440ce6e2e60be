using Engine;
using Engine.Events;
using Engine.Pointers;

namespace KZ;

/// <summary>
/// Tells its listeners, with true, that the object has been held for a while, and then, with false, that it is released. A shorter tap
/// raises no event.
/// </summary>
public class UIPressedEventTrigger : ScriptComponent, IPointerDown, IPointerUp, IPointerExit
{
    public sealed class PressedEvent : WiredEvent<bool, string>;

    /// <summary>In seconds of real time.</summary>
    public float delay = 0.25f;

    /// <summary>Whether leaving the object is treated as a release.</summary>
    public bool sendPointerUpWhenExit;

    /// <summary>The second value that the listeners get.</summary>
    public string parameter = "";

    [Saved] PressedEvent m_OnPressed = new();

    /// <summary>The finger or mouse button that was pressed first. Others are ignored until it is up.</summary>
    PointerData? _pointer;

    float m_fPressedTime;

    /// <summary>Held, and the listeners don't know yet; held, and they have still to be notified of the release.</summary>
    bool m_bPressed, m_bPressedInvoked;

    public void AddListener(EventAction<bool, string> onPressedAction) => m_OnPressed.Add(onPressedAction);

    public void OnPointerDown(PointerData data)
    {
        if (data.Button != KeyCode.MouseLeft || _pointer is not null) return;
        _pointer = data;
        m_bPressed = true;
        m_fPressedTime = Time.RealNow;
    }

    public void OnPointerUp(PointerData data)
    {
        if (_pointer == data) Release();
    }

    public void OnPointerExit(PointerData data)
    {
        if (_pointer != data) return;
        m_bPressed = false;
        if (sendPointerUpWhenExit) SendRelease();
    }

    protected override void FrameStep()
    {
        if (!m_bPressed || !(Time.RealNow - m_fPressedTime > delay)) return;
        m_bPressed = false;
        m_bPressedInvoked = true;
        m_OnPressed.Invoke(true, parameter);
    }

    protected override void DisableStep() => Release();

    void Release()
    {
        _pointer = null;
        m_bPressed = false;
        SendRelease();
    }

    void SendRelease()
    {
        if (!m_bPressedInvoked) return;
        m_bPressedInvoked = false;
        m_OnPressed.Invoke(false, parameter);
    }
}
