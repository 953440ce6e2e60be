using Engine;

/// <summary>Up to four tweens that an object makes together.</summary>
public sealed class UITweenAnimationTemplate
{
    public const string DefaultName = "Default";

    public string Name = DefaultName;
    public MoveUITweenAnimationData MoveAnim = new();
    public RotateUITweenAnimationData RotateAnim = new();
    public ScaleUITweenAnimationData ScaleAnim = new();
    public FadeUITweenAnimationData FadeAnim = new();

    /// <summary>The tweens made for the object. They are saved, so that a copy of the object doesn't make them again.</summary>
    public TweenComponent? moveTween, rotateTween, scaleTween, fadeTween;

    /// <param name="isLoop">Repeats the tweens without end.</param>
    public void AddTweenAnimation(SceneObject target, bool isLoop)
    {
        Add(MoveAnim, ref moveTween);
        Add(RotateAnim, ref rotateTween);
        Add(ScaleAnim, ref scaleTween);
        Add(FadeAnim, ref fadeTween);

        void Add(UITweenAnimationData data, ref TweenComponent? tween)
        {
            if (!data.Enabled || tween) return;
            tween = data.CreateTweenAnimation(target);
            if (isLoop) tween.Loops = -1;
        }
    }

    /// <summary>Takes over the name and the settings, not the tweens made of them.</summary>
    public void CopyFrom(UITweenAnimationTemplate source)
    {
        Name = source.Name;
        MoveAnim.CopyFrom(source.MoveAnim);
        RotateAnim.CopyFrom(source.RotateAnim);
        ScaleAnim.CopyFrom(source.ScaleAnim);
        FadeAnim.CopyFrom(source.FadeAnim);
    }
}
