using Engine;

namespace Veltra;

/// <summary>Darkens the picture towards its corners, or lays a picture over them.</summary>
public sealed class ScreenVignetting : ScreenEffect
{
    const int PlainPass = 0, TexturePass = 1;

    static readonly PropertyId s_vignetteTex = "_VignetteTex", s_blendAmount = "_BlendAmount", s_vignettePower = "_VignettePower";

    public Texture? VignetteTex;

    /// <summary>0 changes nothing.</summary>
    public float VignettePower = 1;

    /// <summary>How much of the texture is seen, from 0 to 1.</summary>
    public float BlendAmount = 0.5f;

    public override void DoScreenEffect(RenderTexture source, RenderTexture? destination, Camera? camera)
    {
        var material = m_Material!;
        material.SetFloat(s_vignettePower, VignettePower);
        if (VignetteTex)
        {
            material.SetTexture(s_vignetteTex, VignetteTex);
            material.SetFloat(s_blendAmount, BlendAmount);
        }
        Graphics.Blit(source, destination, material, VignetteTex ? TexturePass : PlainPass);
    }
}
