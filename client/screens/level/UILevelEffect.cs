using System;
using System.Collections.Generic;
using Engine;
using Engine.UI;

namespace KZ;

/// <summary>
/// A short notice over the level's screen: a text, or an icon with a text. Queued notices overlap: each starts when the one before has
/// played a given part of its clip.
/// </summary>
public sealed class UILevelEffect : UIBaseView
{
    /// <summary>The template of a type is named UILevelEffect_ and the type's name, and so is its clip.</summary>
    public enum EffectType { None, Info, ImageInfo }

    public const string ResRoot = "UI/Level/Effect/";

    /// <summary>The usual part of the clip after which the next notice starts.</summary>
    public const float FinishPercent = 0.25f;

    /// <summary>The first one is being shown; the others wait.</summary>
    static readonly Queue<Effect> _effectQueue = [];

    ClipPlayer? _animation;
    bool _finished;
    float _finishPercent = 1;

    static UILevelEffect() => Game.Ended += Clear;

    /// <param name="startCallback">Gets the new notice, to fill it.</param>
    /// <param name="finishCallback">Called when the next notice may start, while this one is still seen.</param>
    public static void PlayAsync(
        EffectType type, Action<UILevelEffect>? startCallback, Action<UILevelEffect>? finishCallback = null, float finishPercent = FinishPercent)
    {
        _effectQueue.Enqueue(new(type, startCallback, finishCallback, finishPercent));
        if (_effectQueue.Count == 1) PlayNext();
    }

    /// <summary>Starts the first notice of the queue.</summary>
    public static void PlayNext()
    {
        if (_effectQueue.TryPeek(out var next)) next.Start();
    }

    /// <summary>A new notice on top of the current screen, outside the queue.</summary>
    public static UILevelEffect PlayEffect(EffectType type)
    {
        string name = $"UILevelEffect_{type}";
        var canvas = UIManager.getInstance.RootCanvas;
        var made = EngineUtils.AddChild(canvas ? canvas.Object : null, ResourcesLoad.LoadObject(ResRoot + name) as SceneObject);
        made.Name = name;
        made.Transform.SiblingIndex = int.MaxValue;
        return made.Add<UILevelEffect>();
    }

    /// <summary>Forgets the waiting notices. The one that is shown plays on to its end.</summary>
    public static void Clear() => _effectQueue.Clear();

    public void SetImage(Sprite? sprite)
    {
        var image = Object.GetBelow<Image>(inactive: true);
        if (image) image.Sprite = sprite;
    }

    public void SetText(string text)
    {
        var label = Object.GetBelow<Label>(inactive: true);
        if (label) label.Text = text;
    }

    /// <summary>The label's shadow takes the colour, too.</summary>
    public void SetText(string text, Color color)
    {
        var label = Object.GetBelow<Label>(inactive: true);
        if (!label) return;
        label.Text = text;
        label.Color = color;
        var shadow = label.Get<Shadow>();
        if (shadow) shadow.Color = color;
    }

    protected override void OnPreInit() => _animation = Object.GetBelow<ClipPlayer>(inactive: true);

    protected override void LateStep()
    {
        base.LateStep();
        bool isPlaying = _animation && _animation.IsPlaying;
        _finished |= !isPlaying || _animation![Object.Name]?.NormalizedTime >= _finishPercent;
        if (!isPlaying) SceneObject.Destroy(Object);
    }

    /// <summary>
    /// Takes a finished notice out of the queue and starts the next one. This isn't left to the notice, because one that was destroyed
    /// with its canvas has to make room, too.
    /// </summary>
    [FramePart(Phase.Late, 1)]
    static void StepQueue()
    {
        if (!_effectQueue.TryPeek(out var shown) || !shown.IsFinished) return;
        _effectQueue.Dequeue();
        try { shown.Finish(); }
        finally { PlayNext(); }
    }

    /// <summary>An entry of the queue.</summary>
    sealed class Effect(EffectType eType, Action<UILevelEffect>? startDelegate, Action<UILevelEffect>? finishDelegate, float finishPercent)
    {
        /// <summary>Null until the notice is shown.</summary>
        UILevelEffect? levelEffect;

        public bool IsFinished => !levelEffect || levelEffect._finished;

        public void Start()
        {
            levelEffect = PlayEffect(eType);
            levelEffect._finishPercent = finishPercent;
            startDelegate?.Invoke(levelEffect);
        }

        public void Finish() => finishDelegate?.Invoke(levelEffect!);
    }
}
