using Engine;

namespace KZ;

/// <summary>Logs the id of its renderer's shared material, which tells whether two renderers share one.</summary>
public sealed class MatInstanceChecker : ScriptComponent
{
    protected override void CreateStep()
    {
        var renderer = Get<Renderer>();
        var material = renderer ? renderer.SharedMaterial : null;
        if (material) Log.Line($"{material.InstanceId}");
    }
}
