using Engine;

/// <summary>Describes one tween of an object. Derived classes say what it changes.</summary>
public abstract class UITweenAnimationData
{
    /// <summary>Whether the tween is used.</summary>
    public bool Enabled;

    public float Duration = 0.5f;
    public float Delay;
    public Ease EaseType = Ease.OutQuad;

    /// <summary>Runs from the given value to the object's own one.</summary>
    public bool IsFrom;

    /// <summary>Takes over all values. The source must be of the same kind.</summary>
    public void CopyFrom(UITweenAnimationData source)
    {
        foreach (var field in GetType().GetFields()) field.SetValue(this, field.GetValue(source));
    }

    /// <summary>Adds a tween that doesn't play by itself.</summary>
    public virtual TweenComponent CreateTweenAnimation(SceneObject target)
    {
        var tween = target.Add<TweenComponent>();
        tween.Enabled = false;
        tween.Duration = Duration;
        tween.Delay = Delay;
        tween.Ease = EaseType;
        tween.From = IsFrom;
        return tween;
    }
}
