using System;

namespace Engine;

/// <summary>Tweens a number. Callers know it only by object and name and never hold it, so it can be pooled.</summary>
sealed class NamedTween() : Tween(null!)
{
    Action<float>? _step;
    float _from, _to, _seconds;
    Ease _ease;

    public string Name { get; private set; } = "";

    /// <summary>True when it moves its object; an object has at most one such tween.</summary>
    public bool Moves { get; private set; }

    internal override double Length => _seconds;

    public void Set(
        SceneObject o, string name, bool moves, float from, float to, float seconds, Ease ease, Action<float>? step, Action? completed)
    {
        Reuse(o, completed);
        Name = name;
        Moves = moves;
        _from = from;
        _to = to;
        _seconds = seconds;
        _ease = ease;
        _step = step;
    }

    /// <summary>Drops its references before it goes back into the pool.</summary>
    public void Clear() => Set(null!, "", false, 0, 0, 0, default, null, null);

    private protected override void Show(double time, bool end)
    {
        if (_step is null) return;
        var share = end ? 1 : Easing.Evaluate(_ease, (float)(time / _seconds));
        _step(share == 1 ? _to : _from + (_to - _from) * share);
    }

    private protected override void ShowStart() { }
}
