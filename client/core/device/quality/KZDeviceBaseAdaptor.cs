using Engine;
using UDA;

namespace KZ;

/// <summary>Turns a render level into the engine's quality settings and the size in which the picture is drawn.</summary>
public sealed class KZDeviceBaseAdaptor : SingletonPtr<KZDeviceBaseAdaptor>
{
    /// <summary>The log's filter was chosen by hand: the launcher then stores it.</summary>
    public bool IsChangedLogSetting;

    public void ReApplyConfig() => ApplySetting(UDeviceConfig.GetDefaultConfig());

    /// <summary>The two lower levels switch the options off in <paramref name="cfg"/> itself: they stay off when the level rises again.</summary>
    public void ApplySetting(UDeviceConfig cfg)
    {
        Log.Line($"_ApplySetting==={cfg.renderLevel}");
        (Quality.ShadowDistance, Quality.ShadowsFitClosely, Quality.PixelLightCount, Quality.ParticleRaycastBudget) = (0, true, 1, 0);
        if (cfg.renderLevel is RenderLevel.LOW or RenderLevel.MEDIUM)
            (Quality.SkinWeights, cfg.pbrOption, cfg.postEffectOption) = (BlendWeights.Two, PBROption.OPTION_DISABLE, PostEffectOption.OPTION_DISABLE);
        else if (cfg.renderLevel == RenderLevel.HIGH) Quality.SkinWeights = BlendWeights.Four;

        if (cfg.postEffectOption is PostEffectOption.OPTION_DISABLE or PostEffectOption.OPTION_ENABLE)
            KZCameraManager.getInstance.IsOpenPostProcessing = cfg.postEffectOption == PostEffectOption.OPTION_ENABLE;

        switch (cfg.renderLevel)
        {
            case RenderLevel.LOW: SetResolution(0.8f, shaderDetail: 300); break;
            case RenderLevel.MEDIUM: SetResolution(0.9f, shaderDetail: 300); break;
            case RenderLevel.HIGH: SetResolution(1, shaderDetail: 600); break;
        }
    }

    /// <summary>Called whenever the game gets the focus back. The engine keeps the resolution meanwhile, so there is nothing to do.</summary>
    public void ReApplyConfigResolution() { }

    void SetResolution(float ratio, int shaderDetail)
    {
        Log.Line($"before- Screen.Resolution_{Screen.Width}_{Screen.Height}");
        // These tell the window's size, so applying a level again doesn't shrink the picture further.
        Screen.SetResolution((int)(Screen.Width * ratio), (int)(Screen.Height * ratio));
        Log.Line($"after- Screen.Resolution_{Screen.Width}_{Screen.Height}");
        Quality.MaximumShaderDetail = shaderDetail;
    }
}
