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

    /// <summary>Nothing says how often a flash should flash, so the four of them run as linear.</summary>
    Flash, InFlash, OutFlash, InOutFlash,
}
