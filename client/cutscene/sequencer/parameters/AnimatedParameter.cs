using System;
using Engine;

namespace Reel;

/// <summary>
/// A member that moves along curves while a clip runs: one of the clip itself, or of a component on the object that the clip animates. A
/// part of the value without a curve stays as it is.
/// </summary>
public sealed class AnimatedParameter
{
    [Saved("name")] string _parameterName = "";
    [Saved("enabled")] bool _enabled = true;

    /// <summary>The component's class; empty for the clip's own members.</summary>
    [Saved("component")] string _declaringTypeName = "";

    /// <summary>The path from the animated object to that of the component.</summary>
    [Saved("path")] string _transformHierarchyPath = "";

    public Curve? x, y, z, w;

    EngineObject? _target;
    AnimatedMember? _member;

    /// <summary>The value at the clip's entry; null outside a play.</summary>
    Vector4? _snapshot;

    static AnimatedParameter() => Game.Ended += static () => onParameterChanged = null;

    /// <summary>Called when a parameter is switched on or off.</summary>
    public static Action<AnimatedParameter>? onParameterChanged { get; set; }

    public string parameterName { get => _parameterName; set => _parameterName = value; }
    public string declaringTypeName { get => _declaringTypeName; set => _declaringTypeName = value; }
    public string transformHierarchyPath { get => _transformHierarchyPath; set => _transformHierarchyPath = value; }
    public bool enabled => _enabled;

    /// <summary>Whether it animates something else than the clip itself. Only that is put back when the clip is reversed.</summary>
    public bool isExternal => _declaringTypeName != "";

    bool HasKeys => x is { Count: > 0 } || y is { Count: > 0 } || z is { Count: > 0 } || w is { Count: > 0 };

    internal void SetEnabled(ActionClip clip, bool value)
    {
        if (_enabled == value) return;
        _enabled = value;
        if (_snapshot is { } snapshot && _target)
        {
            var time = (clip.root?.currentTime ?? 0) - clip.startTime;
            if (value) Evaluate(clip, time, clip.ParameterWeight(time));
            else _member!.Write(_target, snapshot);
        }
        onParameterChanged?.Invoke(this);
    }

    /// <summary>Removes the curves, which were made for another object.</summary>
    internal void Reset()
    {
        x = y = z = w = null;
        _snapshot = null;
    }

    internal void SetSnapshot(ActionClip clip)
    {
        _snapshot = null;
        if (Resolve(clip)) _snapshot = _member!.Read(_target!);
        else ReelLogger.LogWarning($"There is no member '{_declaringTypeName} {_parameterName}' to animate", clip);
    }

    internal void Evaluate(ActionClip clip, float time, float weight)
    {
        if (!_enabled || !HasKeys || _snapshot is not { } snapshot) return;
        if (!_target && !Resolve(clip)) return;
        var kind = _member!.Kind;
        var present = Framed(clip, snapshot, toWorld: false);
        var value = new Vector4(At(x, present.x), At(y, present.y), At(z, present.z), At(w, present.w));
        if (kind == SavedKind.Int) value.x = MathF.Truncate(value.x);
        value = Framed(clip, value, toWorld: true);
        if (weight < 1 && kind != SavedKind.Bool) value = Vector4.LerpUnclamped(snapshot, value, weight);
        _member.Write(_target!, value);

        float At(Curve? curve, float otherwise) => curve is { Count: > 0 } ? curve.Evaluate(time) : otherwise;
    }

    internal void RestoreSnapshot(ActionClip clip)
    {
        if (_enabled && isExternal && _snapshot is { } snapshot && _target) _member!.Write(_target, snapshot);
        _snapshot = null;
    }

    bool Resolve(ActionClip clip)
    {
        _target = FindTarget(clip.animatedParametersTarget);
        _member = _target ? AnimatedMember.Of(_target.GetType(), _parameterName) : null;
        return _member?.Kind is SavedKind.Bool or SavedKind.Int or SavedKind.Float
            or SavedKind.Vector2 or SavedKind.Vector3 or SavedKind.Color;
    }

    EngineObject? FindTarget(EngineObject? animated)
    {
        if (animated is not SceneObject obj || !obj) return animated;
        var place = _transformHierarchyPath == "" ? obj.Transform : obj.Transform.Find(_transformHierarchyPath);
        if (!place) return null;
        foreach (var type in SavedType.Find(_declaringTypeName, typeof(Component)))
        {
            var component = place.Get(type);
            if (component) return component;
        }
        return null;
    }

    /// <summary>For an object without a parent, the curves are in the space of the cutscene's object.</summary>
    Vector4 Framed(ActionClip clip, Vector4 value, bool toWorld)
    {
        if (_target is not Transform transform || transform.Parent) return value;
        var frame = clip.GetSpaceTransform(TransformSpace.CutsceneSpace);
        if (!frame) return value;
        return _parameterName switch
        {
            "localPosition" => toWorld ? frame.ToWorldPoint(value) : frame.ToLocalPoint(value),
            "localEulerAngles" => value + (Vector4)(toWorld ? frame.LocalEulerAngles : -frame.LocalEulerAngles),
            _ => value,
        };
    }
}
