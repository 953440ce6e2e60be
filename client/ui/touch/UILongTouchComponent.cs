using Engine;
using Engine.Pointers;

namespace KZ;

/// <summary>Reports a long touch of its object, usually to the screen on which that lies.</summary>
public sealed class UILongTouchComponent : UIComponent, IPointerDown, IPointerUp, IPointerExit
{
    /// <summary>The object with the <see cref="UILongTouchDelegate"/> that is notified.</summary>
    public SceneObject? proxy;

    /// <summary>In seconds of game time.</summary>
    public float durationThreshold = 0.8f;

    [NotSaved] public UILongTouchDelegate? holder;

    /// <summary>The finger or mouse button that was pressed first. Others are ignored until it is up.</summary>
    PointerData? _pointer;

    float timePressStarted;
    bool isPointerDown, isLongPressEnterTriggered;

    public void OnPointerDown(PointerData data)
    {
        if (data.Button != KeyCode.MouseLeft || _pointer is not null) return;
        _pointer = data;
        isPointerDown = true;
        timePressStarted = Time.Now;
    }

    /// <summary>The end of a press is reported even if that was no long touch.</summary>
    public void OnPointerUp(PointerData data)
    {
        if (_pointer == data) Stop();
    }

    public void OnPointerExit(PointerData data)
    {
        if (_pointer == data) isPointerDown = false;
    }

    protected override void StartStep()
    {
        if (proxy) holder = proxy.Get<UILongTouchDelegate>();
    }

    protected override void FrameStep()
    {
        if (!isPointerDown || isLongPressEnterTriggered || !(Time.Now - timePressStarted > durationThreshold)) return;
        isLongPressEnterTriggered = true;
        if (Exists(holder)) holder.OnLongTouchStart(Object);
    }

    protected override void DisableStep()
    {
        if (isLongPressEnterTriggered) Stop();
        _pointer = null;
        isPointerDown = false;
    }

    void Stop()
    {
        _pointer = null;
        isPointerDown = false;
        isLongPressEnterTriggered = false;
        if (Exists(holder)) holder.OnLongTouchStop(Object);
    }
}
