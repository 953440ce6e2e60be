using Engine;

namespace Reel.ActionClips;

/// <summary>Changes a setting of its actor's animator by a weight, and gives it back when the clip is undone.</summary>
public abstract class AnimatorActionClip : ActorActionClip<Animator>
{
    public float weight = 1;

    [Saved("length")] float _length = 1;
    [Saved("blendIn")] float _blendIn = 0.2f;
    [Saved("blendOut")] float _blendOut = 0.2f;

    public override float length { get => _length; set => _length = value; }
    public override float blendIn { get => _blendIn; set => _blendIn = value; }
    public override float blendOut { get => _blendOut; set => _blendOut = value; }
}
