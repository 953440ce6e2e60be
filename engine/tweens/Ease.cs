namespace Engine;

/// <summary>The course of a tween between its two ends. Content stores the numbers.</summary>
public enum Ease
{
    /// <summary>Runs as <see cref="OutQuad"/>.</summary>
    Default,
    Linear,
    InSine, OutSine, InOutSine,
    InQuad, OutQuad, InOutQuad,
    InCubic, OutCubic, InOutCubic,
    InQuart, OutQuart, InOutQuart,
    InQuint, OutQuint, InOutQuint,
    InExpo, OutExpo, InOutExpo,
    InCirc, OutCirc, InOutCirc,
    InElastic, OutElastic, InOutElastic,
    InBack, OutBack, InOutBack,
    InBounce, OutBounce, InOutBounce,

    /// <summary>A tween has no setting for the number of flashes, so these four run as <see cref="Linear"/>.</summary>
    Flash, InFlash, OutFlash, InOutFlash,
}
