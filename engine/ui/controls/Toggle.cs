using Engine.Events;
using Engine.Pointers;

namespace Engine.UI;

/// <summary>Is on or off; a click changes it.</summary>
public class Toggle : Selectable, IPointerClick
{
    /// <summary>How the mark appears and disappears.</summary>
    public enum Fade { None, Quick }

    public class ChangeEvent : WiredEvent<bool>;

    const float QuickSeconds = 0.1f;

    [Saved("value")] bool _value;

    [Message] public bool Value { get => _value; set => Set(value, true); }

    /// <summary>Seen only while it is on.</summary>
    [Saved]
    public Graphic? Mark
    {
        get;
        set
        {
            field = value;
            ShowMark(0);
        }
    }

    [Saved] public Fade MarkFade { get; set; } = Fade.Quick;

    /// <summary>At most one toggle of a group is on.</summary>
    [Saved]
    public ToggleGroup? Group
    {
        get;
        set
        {
            if (IsCreated && field) field.Leave(this);
            field = value;
            if (IsCreated && field) field.Join(this);
        }
    }

    /// <summary>Raised with the new value, only when it differs from the old one.</summary>
    [Saved] public ChangeEvent Changed { get; set; } = new();

    public void SetSilently(bool value) => Set(value, false);

    public virtual void OnPointerClick(PointerData data)
    {
        if (Accepts(data)) Value = !Value;
    }

    protected override void CreateStep()
    {
        base.CreateStep();
        if (Group) Group.Join(this);
    }

    protected override void EnableStep()
    {
        base.EnableStep();
        ShowMark(0);
    }

    protected override void DestroyStep()
    {
        if (Group) Group.Leave(this);
    }

    internal void Set(bool value, bool tell)
    {
        if (_value == value || !value && Group && !Group.LetsGo(this)) return;
        _value = value;
        ShowMark(MarkFade == Fade.Quick ? QuickSeconds : 0);
        if (value && Group) Group.SwitchOffOthers(this, tell);
        if (tell) Changed.Invoke(value);
    }

    void ShowMark(float seconds)
    {
        if (IsOn && Mark) TintFades.Start(Mark, Color.White with { a = _value ? 1 : 0 }, seconds);
    }
}
