/*
 * Plays the animation described by a TweenComponent on one component, picked once in the
 * constructor. The base class keeps the clock and calls Show, which turns the time into an eased
 * share of the way and passes it to Write. The first Show also calls FixEnds, which reads the
 * current value and derives both ends from it, so every later Show, loop and rewind uses the same
 * ends. Without a component to animate nothing is written, but the time still runs and the end is
 * still reached.
 */
using System;

namespace Engine;

/// <summary>The tween of a <see cref="TweenComponent"/>. Its start and end values are fixed when it first shows something.</summary>
sealed class ComponentTween : Tween
{
    readonly TweenComponent _settings;
    readonly Component? _part;
    Vector3 _start, _end;
    Quaternion _rest;
    bool _fixed;

    public ComponentTween(TweenComponent settings, SceneObject animated) : base(animated)
    {
        _settings = settings;
        _part = PartToAnimate();
        if (!_part && settings.Kind != TweenKind.None)
            Tweens.Warn($"{settings.Describe()} has nothing to {settings.Kind} on '{animated.Path}'");
        // Fixes the ends already here, so the object takes on the given value before the tween is
        // played or its delay has passed.
        if (settings.From) Show(0, false);
    }

    public bool IsFixed => _fixed;

    internal override float Delay => _settings.Delay;

    /// <summary>
    /// Loops of 0 and 1 both mean a single pass; 3 loops of 0.5 seconds last 1.5.
    /// </summary>
    internal override double Length => _settings.Loops < 0 ? double.PositiveInfinity : _settings.Duration * Math.Max(1, _settings.Loops);

    private protected override bool OnRealTime => _settings.RealTime;

    private protected override void Show(double time, bool end)
    {
        if (!_part) return;
        if (!_fixed) FixEnds();
        // The remainder restarts each loop: 0.75 s at a duration of 0.5 gives 0.5. At the very end
        // it would be 0 and show the start, hence the separate flag.
        Write(end ? 1 : Easing.Evaluate(_settings.Ease, (float)(time / _settings.Duration % 1)));
    }

    private protected override void ShowStart()
    {
        // A rewind before the first showing must not fix the ends too early.
        if (_fixed) Show(0, false);
    }

    Component? PartToAnimate()
    {
        if (!ReferenceEquals(_settings.Part, null)) return _settings.Part;
        if (!Object) return null;
        if (_settings.Kind == TweenKind.None) return null;
        if (_settings.Kind != TweenKind.Fade) return Object.Transform;
        // A group fades all that is below it, so it is preferred to the object's own picture.
        var group = Object.Get<CanvasGroup>();
        return group ? group : Object.Get<IFading>() as Component;
    }

    void FixEnds()
    {
        _fixed = true;
        _start = Read();
        var given = _settings.Kind switch
        {
            TweenKind.Scale => _settings.Number * Vector3.One,
            TweenKind.Fade => new(_settings.Number, 0, 0),
            _ => _settings.Vector,
        };
        // From 10 with a relative 5 it runs 10 to 15, or 15 to 10 with From.
        _end = _settings.Relative ? _start + given : given;
        if (_settings.From) (_start, _end) = (_end, _start);
    }

    Vector3 Read()
    {
        switch (_settings.Kind, _part)
        {
            // Must precede the Transform case, which would otherwise catch an anchored transform.
            case (TweenKind.Move, IAnchored place): return place.AnchoredPosition;
            case (TweenKind.Move, Transform place): return place.LocalPosition;
            case (TweenKind.Scale, Transform place): return place.LocalScale;
            case (TweenKind.Fade, IFading picture): return new(picture.Alpha, 0, 0);
            case (TweenKind.Rotate, Transform place):
                _rest = _settings.RotationMode == RotationMode.WorldAxisAdd ? place.Rotation : place.LocalRotation;
                return place.LocalEulerAngles;
            default: return default;
        }
    }

    void Write(float share)
    {
        var value = share == 0 ? _start : share == 1 ? _end : Vector3.LerpUnclamped(_start, _end, share);
        switch (_settings.Kind, _part)
        {
            case (TweenKind.Move, IAnchored place): place.AnchoredPosition = value; break;
            case (TweenKind.Move, Transform place): place.LocalPosition = value; break;
            case (TweenKind.Scale, Transform place): place.LocalScale = value; break;
            case (TweenKind.Fade, IFading picture): picture.Alpha = value.x; break;
            case (TweenKind.Rotate, Transform place): Turn(place, value, share); break;
        }
    }

    void Turn(Transform place, Vector3 angles, float share)
    {
        // The two add modes turn from _rest and ignore _start and _end; with From the added angles
        // shrink to zero.
        var added = _settings.Vector * (_settings.From ? 1 - share : share);
        switch (_settings.RotationMode)
        {
            case RotationMode.Fast:
                place.LocalRotation = Quaternion.SlerpUnclamped(Quaternion.Euler(_start), Quaternion.Euler(_end), share);
                break;
            case RotationMode.FastBeyond360: place.LocalEulerAngles = angles; break;
            case RotationMode.WorldAxisAdd: place.Rotation = Quaternion.Euler(added) * _rest; break;
            case RotationMode.LocalAxisAdd: place.LocalRotation = _rest * Quaternion.Euler(added); break;
        }
    }
}
