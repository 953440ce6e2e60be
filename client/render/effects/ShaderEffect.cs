using Engine;

namespace KZ;

/// <summary>Base of the effects that draw the picture of the camera beside them through one pass of a shader.</summary>
public abstract class ShaderEffect : ScriptComponent, IImageEffect
{
    /// <summary>The one named by <see cref="ShaderName"/> unless set.</summary>
    [Saved("shader")] Shader? _shader;

    /// <summary>Exists while the component is on.</summary>
    Material? _material;

    private protected abstract string ShaderName { get; }

    /// <summary>Without a material nothing is drawn, and the picture stays as it is.</summary>
    public void DrawEffect(RenderTexture source, RenderTexture? destination)
    {
        if (!_material) return;
        SetValues(_material);
        Graphics.Blit(source, destination, _material, 0);
    }

    // Weather is often switched on in the middle of a level, which must not stall for the shader then.
    protected override void CreateStep()
    {
        EnableStep();
        Warming.PrepareBlits(_material);
        DisableStep();
    }

    protected override void EnableStep()
    {
        var shader = _shader ? _shader : Shader.Find(ShaderName);
        if (shader) _material = new(shader);
    }

    protected override void DisableStep() => SceneObject.DestroyNow(_material);

    private protected abstract void SetValues(Material material);
}
