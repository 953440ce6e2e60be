using System.Diagnostics.CodeAnalysis;
using Engine;

namespace KZ;

/// <summary>Works on the renderer list that a model's template gives to a component. Empty entries are logged and skipped.</summary>
static class ModelRenderers
{
    /// <summary>Sets a shader value for these renderers alone; their materials stay as they are.</summary>
    public static void Write(Component owner, Renderer?[] renderers, PropertyBlock scratch, PropertyId property, Vector4 value)
    {
        foreach (var renderer in renderers)
        {
            if (!Check(owner, renderer)) continue;
            renderer.GetBlock(scratch);
            scratch.SetVector(property, value);
            renderer.SetBlock(scratch);
        }
    }

    public static void Write(Component owner, Renderer?[] renderers, PropertyBlock scratch, PropertyId property, float value) =>
        Write(owner, renderers, scratch, property, new Vector4(value, 0, 0, 0));

    public static bool Check(Component owner, [NotNullWhen(true)] Renderer? renderer)
    {
        if (renderer) return true;
        Logger.LogErr("Renderder reference is null. need fix " + owner.Name);
        return false;
    }
}
