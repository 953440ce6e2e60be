using System;
using Engine;
using Engine.UI;

/// <summary>Fades the object's canvas group or, without one, its image. An object with neither only waits.</summary>
public sealed class FadeUITweenAnimationData : UITweenAnimationData
{
    public float Alpha;

    public override TweenComponent CreateTweenAnimation(SceneObject target)
    {
        var tween = base.CreateTweenAnimation(target);
        var group = target.Get<CanvasGroup>();
        tween.Part = group ? group : target.Get<Image>();
        if (tween.Part) tween.Kind = TweenKind.Fade;
        tween.Number = Math.Max(Alpha, 0);
        return tween;
    }
}
