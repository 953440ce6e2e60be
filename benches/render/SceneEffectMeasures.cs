/*
 * Measures a game step with two objects, one that carries several small scene components and one
 * for the shadow. Frame changes the shadow's scale before each step, so that its adjuster meets a
 * new value every time.
 */
using Engine;

namespace Bench.render;

/// <summary>The small components for things in a scene, all at work.</summary>
public sealed class SceneEffectMeasures : MeasuredGame
{
    readonly Transform _shadow;

    static SceneEffectMeasures() => Modules.Add(typeof(RunUV).Assembly);

    public SceneEffectMeasures()
    {
        var sign = new SceneObject();
        sign.Add<MeshRenderer>();
        sign.Add<RunUV>();
        sign.Add<Rotate>();
        sign.Add<TransferLayerPosition>().SetEnabled(true);

        var node = sign.Add<AnimationNode>();
        node.strategy = AnimationNodeStrategy._DELTA;
        // No elapsed time reaches infinity, so this duration can't run out during the measure.
        node.deltaDuration = float.PositiveInfinity;
        sign.Add<AnimationRunner>().nodes = [node];

        var shadow = new SceneObject();
        shadow.Add<SpriteRenderer>();
        shadow.Add<ShadowAdjuster>();
        _shadow = shadow.Transform;
    }

    [Measure("a frame of the small components for scenes", TargetBytes = 0)]
    public void Frame()
    {
        _shadow.LocalScale = new(1 + Maths.PingPong(Time.Now, 1), 1, 1);
        Game.Step(1 / 30f);
    }
}
