/*
 * Names the actor as the object whose members the inherited animation data moves; the class itself
 * only stores the length, the blends and a label.
 */
using Engine;

namespace Reel.ActionClips;

/// <summary>Moves members of the actor's components along curves, and puts them back when it is reversed.</summary>
public sealed class AnimateProperties : ActorActionClip
{
    [Saved("length")] float _length = 5;
    [Saved("blendIn")] float _blendIn;
    [Saved("blendOut")] float _blendOut;
    [Saved("name")] string _name = "";

    public override float length { get => _length; set => _length = value; }
    public override float blendIn { get => _blendIn; set => _blendIn = value; }
    public override float blendOut { get => _blendOut; set => _blendOut = value; }
    public override bool isValid => animationData.isValid;
    public override string info => !isValid ? "No Properties Added" : _name == "" ? animationData.ToString() : _name;
    public override EngineObject? animatedParametersTarget => actor;
    /// <summary>
    /// A weight below 1 mixes the curve's value with the one at entry: from 2 towards 10, weight
    /// 0.25 writes 4. Bools ignore the weight.
    /// </summary>
    protected override bool useWeightInParameters => true;
}
