using System;

namespace Engine;

/// <summary>A number on its way from one value to another, known by its object and name alone. Nobody holds it, so it can be used again.</summary>
sealed class NamedTween() : Tween(null!)
{
    Action<float>? _step;
    float _from, _to, _seconds;
    Ease _ease;

    public string Name { get; private set; } = "";

    /// <summary>Moves its object; there is one such tween on an object.</summary>
    public bool Moves { get; private set; }

    internal override double Length => _seconds;

    public void Set(SceneObject o, string name, bool moves, float from, float to, float seconds, Ease ease, Action<float>? step, Action? completed)
    {
        Reuse(o, completed);
        (Name, Moves, _from, _to, _seconds, _ease, _step) = (name, moves, from, to, seconds, ease, step);
    }

    /// <summary>Lets go of what it was used for.</summary>
    public void Clear() => Set(null!, "", false, 0, 0, 0, default, null, null);

    private protected override void Show(double time, bool end)
    {
        if (_step is null) return;
        var share = end ? 1 : Easing.Evaluate(_ease, (float)(time / _seconds));
        _step(share == 1 ? _to : _from + (_to - _from) * share);
    }

    private protected override void ShowStart() { }
}
