using System;
using System.Collections;
using System.Collections.Generic;
using Engine;

namespace KZ;

/// <summary>
/// Flashes one of a scene's lightnings at a time, with thunder, and brightens the scenery meanwhile. Which one flashes and how long the
/// pause is come from the chapters' generator.
/// </summary>
public sealed class KZLevelLightning : SingletonMono<KZLevelLightning>
{
    const string ThunderKey = "Lightning_Shot";
    const float ShortestFlash = 0.02f;

    static readonly PropertyId s_lightenBrightness = "_LightenBrightness";

    public Ease easeType = Ease.Linear;

    public SceneObject[] lightingGameObjects = [];

    /// <summary>A companion for each lightning; it may have fewer. Its parent is moved to the hero when the lightning flashes.</summary>
    public SceneObject[] lightingFollowGameObject = [];

    /// <summary>The mesh renderers on and below these objects brighten. They get their own materials.</summary>
    public SceneObject[] meshGameObjects = [];

    readonly List<Material> _meshMaterials = [];

    /// <summary>The shortest and the longest pause in milliseconds.</summary>
    int _iMinTime, _iMaxTime;

    /// <summary>The length of a flash in seconds.</summary>
    float _fLightningDuration;

    LightningValue _brightness;
    bool _bLightning;

    /// <summary>Does nothing while it runs, nor without lightnings or their settings.</summary>
    public void StartLightning()
    {
        if (_bLightning || lightingGameObjects.Length == 0 || !LoadConfig()) return;
        _bLightning = true;
        Run(Flash(KZElementRandom.mtRandom));
    }

    /// <summary>A flash that has begun still plays to its end.</summary>
    public void CloseLightning()
    {
        if (!_bLightning) return;
        ResetPostModel();
        StopAll();
        _bLightning = false;
    }

    public void SetEnabled(bool enabled)
    {
        Enabled = enabled;
        if (!enabled) DisableAllLightning();
    }

    public void EnableLightning(int index)
    {
        SetActive(index, true);
        var hero = KZEntityMgr.getInstance.GetHero();
        if (!hero || index >= lightingFollowGameObject.Length) return;
        var parent = lightingFollowGameObject[index].Transform.Parent;
        if (parent) parent.Position = hero.Transform.Position with { z = parent.Position.z };
    }

    public void DisableLightning(int index) => SetActive(index, false);

    public void DisableAllLightning()
    {
        for (var i = 0; i < lightingGameObjects.Length; i++) DisableLightning(i);
    }

    public void SetLightenBrightness(float brightness)
    {
        foreach (var material in _meshMaterials)
            if (material) material.SetFloat(s_lightenBrightness, brightness);
    }

    public void UpdatePostModel(float value, LightningValue.EaseType type) => SetLightenBrightness(_brightness.Ease(value, type));

    public void ResetPostModel() => SetLightenBrightness(_brightness.fStartValue);

    public void SetBloom() { }
    public void SetColorGrading() { }
    public void EnablePostModel() { }
    public void DisablePostModel() { }
    public void LoadPostModels() { }

    protected override void OnClear() => CloseLightning();

    protected override void StartStep()
    {
        LoadMeshMaterials();
        DisableAllLightning();
    }

    bool LoadConfig()
    {
        if (SDLightning.GetElement("MinRandomTime") is not { } shortest || SDLightning.GetElement("MaxRandomTime") is not { } longest
            || SDLightning.GetElement("LightningDuration") is not { } duration
            || SDLightning.GetElement("LightningBrightness") is not { } brightness)
        {
            Logger.LogErr("SDLightning lacks one of its four rows: there is no lightning");
            return false;
        }
        _iMinTime = Math.Max((int)(shortest.Value * 1000), 0);
        _iMaxTime = Math.Max((int)(longest.Value * 1000), _iMinTime);
        _fLightningDuration = Math.Max(duration.Value, ShortestFlash);
        _brightness = new(0, brightness.Value);
        return true;
    }

    void LoadMeshMaterials()
    {
        foreach (var mesh in meshGameObjects)
            foreach (var renderer in mesh.GetAllBelow<MeshRenderer>(inactive: true))
                if (renderer.Material is var material && material) _meshMaterials.Add(material);
    }

    IEnumerator Flash(MersenneTwister random)
    {
        yield return null;
        while (true)
        {
            DisableAllLightning();
            var before = random.Draws;
            var index = RandomHelper.MTRandomInt(0, lightingGameObjects.Length, random);
            EnableLightning(index);
            if (Utils.IsSoundOn() && SDSound.GetElement(ThunderKey) is { } thunder) WwiseHelper.Play(thunder.EventName, Object, null);
            ITweenHelper.TickValue(Object, _fLightningDuration, 0, 1, Brighten, () => DisableLightning(index), easeType, "");
            var pause = RandomHelper.MTRandomInt(_iMinTime, _iMaxTime, random);
            if (Log.Passes(LogKind.Log)) Logger.LogLine($"Draw {before}: lightning gives flash {index} and a pause of {pause} ms");
            yield return new Seconds(pause / 1000f);
        }
    }

    /// <summary>Up to the peak in the first half of a flash, and back in the second.</summary>
    void Brighten(float share)
    {
        var way = share * 2;
        if (way <= 1) UpdatePostModel(way, LightningValue.EaseType.Increase);
        else UpdatePostModel(way - 1, LightningValue.EaseType.Decrease);
    }

    void SetActive(int index, bool active)
    {
        lightingGameObjects[index].SetActive(active);
        if (index < lightingFollowGameObject.Length) lightingFollowGameObject[index].SetActive(active);
    }
}
