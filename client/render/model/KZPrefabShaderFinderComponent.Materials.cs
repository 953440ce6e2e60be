using System;
using System.Collections.Generic;
using System.Linq;
using Engine;

namespace KZ;

// Materials that are added to the model or take the place of its own. Each change leaves a record for battle snapshots.
public sealed partial class KZPrefabShaderFinderComponent
{
    /// <summary>The last property copy: the two shader names, then its pairs.</summary>
    public List<string> fCopyPropertys = [];

    /// <summary>How many materials a renderer had before any were added.</summary>
    readonly Dictionary<Renderer, int> _rendererMatCount = [];

    /// <summary>By shader name: that name, the shader's path, then the triples.</summary>
    readonly Dictionary<string, string[]> _addMaterailConfigs = [];

    bool _bIsUniqued;

    IEnumerable<Renderer> LivingRenderers => _lAllRenderer.Where(renderer => renderer)!;

    public List<string> GetCopyPropertys() => fCopyPropertys;

    public Dictionary<string, string[]> GetAddMaterails() => _addMaterailConfigs;

    /// <summary>Gives each renderer its own copies of its materials. Only the first call does anything.</summary>
    public void UsingUniqueMaterial()
    {
        if (_bIsUniqued) return;
        _bIsUniqued = true;
        foreach (var renderer in _lAllRenderer)
        {
            if (renderer) _rendererMatCount[renderer] = renderer.Materials.Length;
            else Log.Warning("UsingUniqueMaterial, render is null. character = " + Name);
        }
    }

    /// <summary>Draws the model once more, with one new material that all renderers share.</summary>
    /// <param name="cfgs">Triples of property, kind ("int", "float" or "color") and value.</param>
    public void AddMaterail(string shaderName, string shaderPath, string[] cfgs)
    {
        var shader = ResourcesLoad.LoadObject(shaderPath) as Shader;
        if (!shader || _addMaterailConfigs.ContainsKey(shaderName)) return;
        var material = new Material(shader);
        for (var i = 0; i + 2 < cfgs.Length; i += 3) SetValue(material, cfgs[i], cfgs[i + 1], cfgs[i + 2]);

        UsingUniqueMaterial();
        _addMaterailConfigs[shaderName] = [shaderName, shaderPath, .. cfgs];
        foreach (var renderer in LivingRenderers)
        {
            var materials = renderer.SharedMaterials;
            if (materials.Length > 0) renderer.SharedMaterials = [.. materials, material];
        }
    }

    /// <summary>Takes an added material away again. The model's own stay, also when they have the same shader.</summary>
    public void RemoveMaterail(string shaderName)
    {
        if (!_addMaterailConfigs.Remove(shaderName)) return;
        foreach (var renderer in LivingRenderers)
        {
            var materials = renderer.SharedMaterials;
            var last = Array.FindLastIndex(materials, material => HasShader(material, shaderName));
            if (last >= _rendererMatCount.GetValueOrDefault(renderer))
                renderer.SharedMaterials = [.. materials[..last], .. materials[(last + 1)..]];
        }
    }

    /// <summary>Makes this the only material of every renderer. The records of added materials stay.</summary>
    public void ReplaceBodyMaterail(Material material)
    {
        foreach (var renderer in LivingRenderers)
        {
            renderer.SharedMaterials = [material];
            _rendererMatCount[renderer] = 1;
        }
    }

    /// <summary>Copies values between the materials of each renderer, which are named by their shaders.</summary>
    /// <param name="cfgs">Pairs of property and kind ("int", "float", "2d" or "color").</param>
    public void CopyPropertyFromOtherMaterial(string fromShader, string toShader, string[] cfgs)
    {
        fCopyPropertys = [fromShader, toShader, .. cfgs];
        foreach (var renderer in LivingRenderers)
        {
            var materials = renderer.Materials;
            var source = Array.FindLast(materials, material => HasShader(material, fromShader));
            if (!source) continue;
            foreach (var target in materials.Where(material => HasShader(material, toShader)))
                for (var i = 0; i + 1 < cfgs.Length; i += 2) CopyValue(source, target!, cfgs[i], cfgs[i + 1]);
        }
    }

    static bool HasShader(Material? material, string shaderName) => material && material.Shader.Name == shaderName;

    static void SetValue(Material material, string property, string kind, string value)
    {
        if (!material.Has(property)) return;
        switch (kind.ToLowerInvariant())
        {
            case "int": material.SetInt(property, int.Parse(value)); break;
            case "float": material.SetFloat(property, float.Parse(value)); break;
            case "color": material.SetColor(property, ColorUtils.HexToColor(value)); break;
        }
    }

    static void CopyValue(Material source, Material target, string property, string kind)
    {
        if (!source.Has(property) || !target.Has(property)) return;
        switch (kind.ToLowerInvariant())
        {
            case "int": target.SetInt(property, source.GetInt(property)); break;
            case "float": target.SetFloat(property, source.GetFloat(property)); break;
            case "2d": target.SetTexture(property, source.GetTexture(property)); break;
            case "color": target.SetColor(property, source.GetColor(property)); break;
        }
    }
}
