using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Reel;

namespace KZ;

/// <summary>
/// Gives a level the look of the hour: blends the scene's materials from one set of light maps to another, and switches rain and snow.
/// </summary>
public sealed class DynamicWeather : SingletonMono<DynamicWeather>
{
    const string Keyword = "LIGHTMAP_SWITCH";
    const string Dawn = "bright", Day = "normal", Evening = "dark";

    static readonly PropertyId s_previous = "_PrevLightmap", s_next = "_NextLightmap", s_progress = "_Progress";

    /// <summary>The textures of each set by its name. A texture that is missing leaves its place empty.</summary>
    static Dictionary<string, List<Texture?>> m_LightmapDictionary = [];

    /// <summary>How many textures each set has. The materials show the first one.</summary>
    public int m_LightmapCount = 1;

    /// <summary>The length of a blend in seconds.</summary>
    public float m_Interval = 1;

    /// <summary>Their shader must know the keyword LIGHTMAP_SWITCH and blend _PrevLightmap and _NextLightmap by _Progress.</summary>
    public Material[] m_Materials = [];

    /// <summary>The camera that has <see cref="Rain"/> and <see cref="Snow"/>.</summary>
    public Camera? m_MainCamera;

    string _CurrentLightmapState = Day;

    /// <summary>Seconds since the blend began, at most <see cref="m_Interval"/>.</summary>
    float _LightmapProgress;

    float _Timer;

    /// <summary>The camera whose effects have been looked up.</summary>
    Camera? _pEffectCamera;

    Snow? _pSnowEffect;
    Rain? _pRainEffect;

    static DynamicWeather() => Game.Ended += static () => m_LightmapDictionary = [];

    /// <summary>The one on the camera that draws; null when that has none.</summary>
    public Snow? SnowEffect
    {
        get
        {
            FindEffects();
            return _pSnowEffect;
        }
    }

    /// <inheritdoc cref="SnowEffect"/>
    public Rain? RainEffect
    {
        get
        {
            FindEffects();
            return _pRainEffect;
        }
    }

    public void ChangeToDawn() => NextLightmap(Dawn);
    public void ChangeToEvening() => NextLightmap(Evening);

    /// <summary>Sets how many seconds of the blend have passed.</summary>
    public void SetProgress(float progress) => _LightmapProgress = progress;

    public void ChangeSnowState(bool state)
    {
        if (SnowEffect is var snow && snow) snow.Enabled = state;
    }

    public void ChangeRainState(bool state)
    {
        if (RainEffect is var rain && rain) rain.Enabled = state;
    }

    /// <summary>Shows the materials without light maps.</summary>
    public void Clear()
    {
        foreach (var material in m_Materials)
            if (material) material.DisableKeyword(Keyword);
    }

    /// <summary>One step of a day of 20 seconds with rain and snow, for demonstration.</summary>
    public void TestTimeline()
    {
        var before = _Timer;
        _Timer += Time.Delta;
        if (IsPassed(5)) NextLightmap(Day);
        else if (IsPassed(10))
        {
            NextLightmap(Evening);
            ChangeRainState(true);
        }
        else if (IsPassed(15))
        {
            NextLightmap(Day);
            ChangeRainState(false);
            ChangeSnowState(true);
        }
        else if (IsPassed(20))
        {
            NextLightmap(Dawn);
            _Timer -= 20;
            ChangeSnowState(false);
        }

        bool IsPassed(float seconds) => before <= seconds && _Timer > seconds;
    }

    /// <summary>Starts a blend to another set; false when there is no such set.</summary>
    internal bool NextLightmap(string set)
    {
        if (!m_LightmapDictionary.ContainsKey(set)) return false;
        Show(_CurrentLightmapState, set);
        _LightmapProgress = 0;
        _CurrentLightmapState = set;
        return true;
    }

    protected override void OnInit() => InitLightmap();

    /// <summary>The materials are shared, so without this they would keep the level's light in other scenes.</summary>
    protected override void OnClear()
    {
        if (instance == this) Clear();
    }

    protected override void FrameStep()
    {
        var share = m_Interval > 0 ? _LightmapProgress / m_Interval : 1;
        foreach (var material in m_Materials) material.SetFloat(s_progress, share);
        _LightmapProgress = Math.Min(_LightmapProgress + Time.Delta, m_Interval);
    }

    void InitLightmap()
    {
        m_LightmapDictionary = [];
        ReadLightmaps(Dawn);
        ReadLightmaps(Day);
        ReadLightmaps(Evening);
        // A material that can't be loaded is null.
        m_Materials = [.. m_Materials.Where(static material => material)];
        foreach (var material in m_Materials) material.EnableKeyword(Keyword);
        Show(_CurrentLightmapState, _CurrentLightmapState);
        _LightmapProgress = 0;
    }

    bool ReadLightmaps(string set)
    {
        if (m_LightmapDictionary.ContainsKey(set)) return true;
        var textures = new List<Texture?>();
        for (var i = 0; i < m_LightmapCount; i++)
        {
            var path = $"Lightmaps/Lightmap_{set}_{i}";
            var texture = Resources.Load<Texture>(path);
            if (!texture) Logger.LogErr($"DynamicWeather: there is no light map {path}");
            textures.Add(texture);
        }
        m_LightmapDictionary.Add(set, textures);
        return true;
    }

    void Show(string previous, string next)
    {
        var (from, to) = (m_LightmapDictionary[previous][0], m_LightmapDictionary[next][0]);
        foreach (var material in m_Materials)
        {
            material.SetTexture(s_previous, from);
            material.SetTexture(s_next, to);
        }
    }

    /// <summary>In a level the director's copy of the main camera draws, with copies of the effects.</summary>
    void FindEffects()
    {
        var copy = DirectorCamera.isEnabled ? DirectorCamera.cam : null;
        var drawing = copy ? copy : m_MainCamera;
        if (drawing == _pEffectCamera) return;
        _pEffectCamera = drawing;
        _pSnowEffect = drawing ? drawing.Get<Snow>() : null;
        _pRainEffect = drawing ? drawing.Get<Rain>() : null;
    }
}
