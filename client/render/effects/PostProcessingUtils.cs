using System;
using Engine;
using Reel.ActionClips;

namespace KZ;

/// <summary>Puts a global post-processing volume on the main camera and adjusts it. The profile's asset is never changed.</summary>
public static class PostProcessingUtils
{
    const string DefaultProfile = "BundleResources/Effect/PostProcessingDefaultProfile.asset";

    static PostVolume? _postProcessingComp;
    static bool s_bIsOpenPostProcessing = true;

    static PostProcessingUtils() => Game.Ended += static () =>
    {
        _postProcessingComp = null;
        s_bIsOpenPostProcessing = true;
    };

    public static bool IsOpenPostProcess => s_bIsOpenPostProcessing;

    /// <summary>The stored volume, or that of the camera which now draws in place of the stored one's. Null when none is stored.</summary>
    static PostVolume? Volume => _postProcessingComp ? CPostProcessDefine.OfDrawingCamera(_postProcessingComp) : null;

    public static void SetPostProcessing(bool isOpen)
    {
        var volume = Volume;
        if (volume) volume.Enabled = isOpen;
        s_bIsOpenPostProcessing = isOpen;
    }

    public static void AddPostProcessingComponent() => AddPostProcessingComponent(DefaultProfile);

    public static void AddPostProcessingComponent(string profilePath) =>
        AddPostProcessingComponent(ResourcesLoad.LoadObject(profilePath, typeof(PostProfile)) as PostProfile);

    /// <summary>Without a profile the camera's volume, if it has one, keeps its own and isn't stored.</summary>
    public static void AddPostProcessingComponent(PostProfile? profile)
    {
        var camera = Camera.Main;
        if (!camera) return;
        if (!camera.Get<PostLayer>()) Logger.LogErr($"PostProcessLayer is null on camera:{camera.Object}");

        var volume = camera.Get<PostVolume>();
        if (profile)
        {
            if (!volume)
            {
                volume = camera.Object.Add<PostVolume>();
                volume.Global = true;
            }
            volume.SharedProfile = profile;
            _postProcessingComp = volume;
            CPostProcessDefine.SetPostProcessPtr(volume);
        }
        if (!volume || KZCameraManager.getInstance.IsOpenPostProcessing) return;
        volume.Enabled = false;
        Logger.LogLine("POST-PROCESSING disabled");
    }

    /// <summary>Forgets the volume, which stays on its camera.</summary>
    public static void RemovePostProcessingComponent() => _postProcessingComp = null;

    public static void SetVignetteEnable(bool isEnable)
    {
        if (Vignette is { } vignette) vignette.enabled.value = isEnable;
    }

    public static void SetVignetteModel(float r, float g, float b, float a, float intensity)
    {
        if (Vignette is not { } vignette) return;
        vignette.color.value = new(r, g, b, a);
        vignette.intensity.value = intensity;
    }

    /// <summary>
    /// Puts the setting in place of the profile's own of its class, or removes that one for null. A profile without one is left as it is.
    /// </summary>
    public static void ReplaceSetting<T>(PostProfile profile, T? setting) where T : PostSetting
    {
        if (ClassOf(setting) is not { } type || !profile.Remove(type)) return;
        if (setting is not null) profile.Add(setting);
    }

    /// <summary>As <see cref="ReplaceSetting{T}"/>, and then switches that effect on or off.</summary>
    public static void ReplaceAndEnableSetting<T>(PostProfile profile, T? setting, bool enable) where T : PostSetting
    {
        ReplaceSetting(profile, setting);
        if (ClassOf(setting) is { } type && profile.Get(type) is { } current) current.enabled.value = enable;
    }

    // Scripts can't call the generic ones.
    public static void ReplaceSetting(PostProfile profile, PostSetting? setting) => ReplaceSetting<PostSetting>(profile, setting);

    public static void ReplaceAndEnableSetting(PostProfile profile, PostSetting? setting, bool enable) =>
        ReplaceAndEnableSetting<PostSetting>(profile, setting, enable);

    static Vignette? Vignette
    {
        get
        {
            var volume = Volume;
            var profile = volume ? volume.Profile : null;
            return profile ? profile.Get<Vignette>() : null;
        }
    }

    /// <summary>Null when only the common base class is known, which could mean any setting.</summary>
    static Type? ClassOf<T>(T? setting) where T : PostSetting =>
        setting?.GetType() ?? (typeof(T) == typeof(PostSetting) ? null : typeof(T));
}
