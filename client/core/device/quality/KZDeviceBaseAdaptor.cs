using Engine;
using UDA;

namespace KZ;

/// <summary>Applies a render level to the engine's quality settings and the render resolution.</summary>
public sealed class KZDeviceBaseAdaptor : SingletonPtr<KZDeviceBaseAdaptor>
{
    /// <summary>True when a developer has changed the log filter; the launcher then stores it.</summary>
    public bool IsChangedLogSetting;

    public void ReApplyConfig() => ApplySetting(UDeviceConfig.GetDefaultConfig());

    /// <summary>The two lower levels switch the options off in <paramref name="cfg"/> itself, so they stay off at a higher level.</summary>
    public void ApplySetting(UDeviceConfig cfg)
    {
        Log.Line($"_ApplySetting==={cfg.renderLevel}");
        Quality.ShadowDistance = 0;
        Quality.ShadowsFitClosely = true;
        Quality.PixelLightCount = 1;
        Quality.ParticleRaycastBudget = 0;
        if (cfg.renderLevel is RenderLevel.LOW or RenderLevel.MEDIUM)
        {
            Quality.SkinWeights = BlendWeights.Two;
            cfg.pbrOption = PBROption.OPTION_DISABLE;
            cfg.postEffectOption = PostEffectOption.OPTION_DISABLE;
        }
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

    /// <summary>Called when the game regains the focus. The engine keeps the resolution, so there is nothing to do.</summary>
    public void ReApplyConfigResolution() { }

    void SetResolution(float ratio, int shaderDetail)
    {
        Log.Line($"before- Screen.Resolution_{Screen.Width}_{Screen.Height}");
        // Screen.Width and Height are the window's size, so applying a level twice doesn't shrink the resolution twice.
        Screen.SetResolution((int)(Screen.Width * ratio), (int)(Screen.Height * ratio));
        Log.Line($"after- Screen.Resolution_{Screen.Width}_{Screen.Height}");
        Quality.MaximumShaderDetail = shaderDetail;
    }
}
