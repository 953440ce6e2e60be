using Engine;

namespace Veltra;

/// <summary>
/// Adjusts the picture's colours: contrast and brightness, a fade, saturation, a channel mixer and one or two lookup tables.
/// </summary>
public class ScreenColorize : ScreenEffect
{
    const float MIN_CONTRAST = -1;
    const float _GRAY_RED = 0.299f, _GRAY_GREEN = 0.587f, _GRAY_BLUE = 0.114f;

    const string SimpleControl = "_USE_SIMPLE_CONTROL", Saturation = "_USE_SATRATE", ChannelMixer = "_USE_CHANNEL_MIXER";

    /// <summary>The keywords of the lookup tables, of which at most one is on.</summary>
    const string Single = "_LUT_SINGLE", SingleBlend = "_LUT_SINGLE_BLEND", Dual = "_LUT_DUAL", DualBlend = "_LUT_DUAL_BLEND";

    static readonly PropertyId s_simpleControlMul = "_SimpleControlMul", s_simpleControlAdd = "_SimpleControlAdd";
    static readonly PropertyId s_saturateParam = "_SaturateParam";
    static readonly PropertyId s_redChannel = "_RedChannel", s_greenChannel = "_GreenChannel", s_blueChannel = "_BlueChannel";
    static readonly PropertyId s_lookUpTex1 = "_LookUpTex1", s_lookUpTex2 = "_LookUpTex2", s_lutParam = "_LUT_Param";

    /// <summary>1 leaves the contrast as it is. Below -1 contrast, brightness and fade are off.</summary>
    public float Contrast = -2;

    public float Brightness;

    /// <summary>How much of the picture gives way to the fade colour, from 0 to 1.</summary>
    public float FadeIntensity;
    public Vector3 FadeColor;

    /// <summary>From 0, which changes nothing, to 1, which leaves only greys.</summary>
    public float m_Satration = -1;

    /// <summary>With the mixer, each new channel is the sum of the old ones times the parts of its vector.</summary>
    public bool m_UseChannelMixer;
    public Vector3 RedChannel, GreenChannel, BlueChannel;

    public Texture2D? LookupSingleTexture, LookupDualTexture;

    /// <summary>The weight of the tables against the picture, and of the dual table against the single one.</summary>
    public float LookupBlend, LookupDualBlend;

    /// <summary>What the material's keywords were chosen for.</summary>
    bool _useBasic, _useSaturation, _useChannelMixer;
    Texture2D? _lookupSingleTexture, _lookupDualTexture;
    float _lookupBlend, _lookupDualBlend;

    public override void CleanUp()
    {
        base.CleanUp();
        _useBasic = _useSaturation = _useChannelMixer = false;
        _lookupSingleTexture = _lookupDualTexture = null;
        _lookupBlend = _lookupDualBlend = 0;
    }

    public override void DoScreenEffect(RenderTexture source, RenderTexture? destination, Camera? camera)
    {
        SetupMaterial(camera);
        Graphics.Blit(source, destination, m_Material);
    }

    public void SetupMaterial(Camera? camera)
    {
        Log.Assert(m_Material, "A screen effect draws without a material");
        if (!m_Material) return;
        SetSimpleControl(m_Material);
        SetSaturation(m_Material);
        SetChannelMixer(m_Material);
        UpdateLookupKeyword(m_Material);
        SetLookup(m_Material);
    }

    /// <summary>Switches a keyword only when its cached state is another one.</summary>
    private protected static void Switch(Material material, string keyword, ref bool state, bool on)
    {
        if (state == on) return;
        state = on;
        if (on) material.EnableKeyword(keyword);
        else material.DisableKeyword(keyword);
    }

    void SetSimpleControl(Material material)
    {
        Switch(material, SimpleControl, ref _useBasic, Contrast >= MIN_CONTRAST);
        if (!_useBasic) return;
        var factor = Contrast * (1 - FadeIntensity);
        var offset = Brightness + (1 - Contrast) * 0.5f;
        var added = FadeColor * FadeIntensity + new Vector3(offset, offset, offset);
        material.SetVector(s_simpleControlMul, new(factor, factor, factor, 0));
        material.SetVector(s_simpleControlAdd, added);
    }

    void SetSaturation(Material material)
    {
        Switch(material, Saturation, ref _useSaturation, m_Satration > 0);
        if (!_useSaturation) return;
        var grey = m_Satration * new Vector4(_GRAY_RED, _GRAY_GREEN, _GRAY_BLUE, 0);
        material.SetVector(s_saturateParam, grey with { w = 1 - m_Satration });
    }

    void SetChannelMixer(Material material)
    {
        Switch(material, ChannelMixer, ref _useChannelMixer, m_UseChannelMixer);
        if (!_useChannelMixer) return;
        material.SetVector(s_redChannel, RedChannel);
        material.SetVector(s_greenChannel, GreenChannel);
        material.SetVector(s_blueChannel, BlueChannel);
    }

    /// <summary>Chooses the keyword again when a table has changed, or a blend has reached or left 0 or 1.</summary>
    void UpdateLookupKeyword(Material material)
    {
        var sameTables = LookupSingleTexture == _lookupSingleTexture && LookupDualTexture == _lookupDualTexture;
        if (sameTables && ZoneOf(LookupBlend) == ZoneOf(_lookupBlend) && ZoneOf(LookupDualBlend) == ZoneOf(_lookupDualBlend)) return;
        _lookupSingleTexture = LookupSingleTexture;
        _lookupDualTexture = LookupDualTexture;
        _lookupBlend = LookupBlend;
        _lookupDualBlend = LookupDualBlend;
        _SetupLookupKeyword(material);

        static int ZoneOf(float blend) => blend <= 0 ? 0 : blend < 1 ? 1 : 2;
    }

    void _SetupLookupKeyword(Material material)
    {
        material.DisableKeyword(Single);
        material.DisableKeyword(SingleBlend);
        material.DisableKeyword(Dual);
        material.DisableKeyword(DualBlend);
        if (LookupBlend <= 0 || !LookupSingleTexture) return;
        var mixesTables = LookupDualTexture && LookupDualBlend is > 0 and < 1;
        var isWhole = LookupBlend >= 1;
        material.EnableKeyword(mixesTables ? isWhole ? Dual : DualBlend : isWhole ? Single : SingleBlend);
    }

    void SetLookup(Material material)
    {
        if (LookupBlend <= 0 || !LookupSingleTexture) return;
        var param = new Vector4(1 - LookupBlend, LookupBlend, 0, 0);
        var dualBlend = LookupDualTexture ? LookupDualBlend : 0;
        material.SetTexture(s_lookUpTex1, dualBlend >= 1 ? LookupDualTexture : LookupSingleTexture);
        if (dualBlend is > 0 and < 1)
        {
            material.SetTexture(s_lookUpTex2, LookupDualTexture);
            param.z = LookupBlend * (1 - dualBlend);
            param.w = LookupBlend * dualBlend;
        }
        material.SetVector(s_lutParam, param);
    }
}
