using Engine;

namespace KZ;

/// <summary>Lets the transparency of the skinned mesh on its object follow a curve, there and back for ever.</summary>
public sealed class PBRCharacterFadeHelper : ScriptComponent
{
    public Curve animationCurve = new();

    float time;

    protected override void StartStep()
    {
        animationCurve.Before = WrapMode.PingPong;
        animationCurve.After = WrapMode.PingPong;
    }

    protected override void FrameStep()
    {
        time += Time.Delta;
        var render = Get<SkinnedRenderer>();
        if (!render) return;
        var transparency = animationCurve.Evaluate(time);
        foreach (var material in render.Materials)
            if (material) material.SetFloat(KZPrefabShaderFinderComponent.ShaderPropertyName_Transparency, transparency);
    }
}
