using Engine;

namespace Veltra;

/// <summary>Replaces the picture's colours by those of one or two lookup tables.</summary>
public sealed class ScreenColorGrading : ScreenEffect
{
    /// <summary>Steps of each colour channel in a table.</summary>
    const int Steps = 32;

    const int WholeTable = 0, BlendedTable = 1, TwoTables = 2;

    static readonly PropertyId s_lookUpTex1 = "_LookUpTex1", s_lookUpTex2 = "_LookUpTex2";
    static readonly PropertyId s_blendAmount1 = "_BlendAmount1", s_blendAmount2 = "_BlendAmount2", s_blendAmount3 = "_BlendAmount3";

    public Texture? LookUpTex1, LookUpTex2;

    /// <summary>How much of each table is seen, from 0 to 1.</summary>
    public float BlendAmount1 = 1, BlendAmount2 = 1;

    /// <summary>The table that changes nothing, drawn with when there is no other. Made when it is first needed.</summary>
    Texture2D? _referenceLut;

    Texture2D ReferenceLut => _referenceLut ? _referenceLut : _referenceLut = MakeReferenceLut();

    public override void CleanUp()
    {
        ReleaseHelperTexture();
        base.CleanUp();
    }

    public void ReleaseHelperTexture()
    {
        SceneObject.DestroyNow(_referenceLut);
        _referenceLut = null;
    }

    public override void DoScreenEffect(RenderTexture source, RenderTexture? destination, Camera? camera) =>
        Graphics.Blit(source, destination, m_Material, SetTables(m_Material!));

    /// <summary>Returns the pass to draw with.</summary>
    int SetTables(Material material)
    {
        if (LookUpTex1 && LookUpTex2 && BlendAmount2 > 0)
        {
            material.SetFloat(s_blendAmount1, BlendAmount1);
            material.SetFloat(s_blendAmount2, BlendAmount2);
            material.SetFloat(s_blendAmount3, 1 - BlendAmount1 - BlendAmount2);
            material.SetTexture(s_lookUpTex1, LookUpTex1);
            material.SetTexture(s_lookUpTex2, LookUpTex2);
            return TwoTables;
        }
        var (table, blend) = LookUpTex1 ? (LookUpTex1, BlendAmount1) : LookUpTex2 ? (LookUpTex2, BlendAmount2) : (ReferenceLut, 1);
        material.SetTexture(s_lookUpTex1, table);
        if (blend >= 1) return WholeTable;
        material.SetFloat(s_blendAmount1, blend);
        return BlendedTable;
    }

    /// <summary>Squares of red and green side by side, one for each step of blue.</summary>
    static Texture2D MakeReferenceLut()
    {
        var pixels = new Color32[Steps * Steps * Steps];
        for (var i = 0; i < pixels.Length; i++)
        {
            var (x, green) = (i % (Steps * Steps), i / (Steps * Steps));
            pixels[i] = new(Share(x % Steps), Share(green), Share(x / Steps));
        }
        var table = new Texture2D(Steps * Steps, Steps, TextureFormat.RGB24, mipMaps: false)
        {
            Name = "look_up_texture",
            Wrap = TextureWrap.Clamp,
        };
        table.SetPixels(pixels);
        table.Apply();
        return table;

        static byte Share(int step) => (byte)(step * 255 / (Steps - 1));
    }
}
