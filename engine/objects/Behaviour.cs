namespace Engine;

/// <summary>A component that can be switched off by itself.</summary>
public abstract class Behaviour : Component
{
    bool _disabled;

    [Saved, Message]
    public bool Enabled
    {
        get { RequireAlive(); return !_disabled; }
        set
        {
            RequireAlive();
            if (_disabled == !value) return;
            _disabled = !value;
            Lifecycle.SwitchChanged(this);
        }
    }

    /// <summary>True when it is enabled and its object is active in a scene.</summary>
    public bool ActiveAndEnabled => State == Life.Alive && IsOn;

    internal override bool Switched => !_disabled;
}
