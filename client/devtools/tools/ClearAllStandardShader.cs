using System;
using Engine;

namespace KZ;

/// <summary>A button that gives all figures a shader without light, to see what the usual one costs.</summary>
public sealed class ClearAllStandardShader : ScriptComponent, IGui
{
    const string Cheap = "Unlit/SimplyShader";

    void IGui.OnGui()
    {
        if (Gui.Button(new(100, 100, 100, 100), "SimplyShader")) Simplify();
    }

    static void Simplify()
    {
        var shader = Shader.Find(Cheap);
        if (!shader)
        {
            Log.Error($"There is no shader {Cheap}");
            return;
        }
        foreach (var renderer in SceneObject.FindAll<Renderer>())
        {
            if (renderer is not (MeshRenderer or SkinnedRenderer) || !renderer.Enabled) continue;
            var material = renderer.SharedMaterial;
            if (material && material.Shader.Name.Contains("PBRStandard", StringComparison.Ordinal)) material.Shader = shader;
        }
    }
}
