/*
 * Turns the battle's scene into records and puts it back: placement, bound nodes and material
 * looks of characters, plus the main camera with its post effects. KZBattleSnapshot drives it,
 * saving characters before the camera and loading the camera before characters. Positions are
 * stored as offsets from the entrance object, so that object must be set first, or
 * RequiredEntrance throws. Characters are matched by id on loading, while their child nodes are
 * handled recursively and matched by order.
 */
using System.Collections.Generic;
using System.Linq;
using Engine;
using Reel.ActionClips;

namespace KZ;

/// <summary>How a battle's characters and its camera looked at one moment. Positions are relative to the battle's entrance.</summary>
public sealed class KZBattleSnapshotData : DataAsset
{
    const string ChildPrefix = "ChildNode_";

    /// <summary>Also contains the records of child nodes, each before that of its parent.</summary>
    public List<KZSnapshotCharacter> characters = [];

    public KZSnapshotCamera camera = new();

    /// <summary>The battle that the snapshot belongs to.</summary>
    public string battleUniqueId = "";

    /// <summary>The scripts' own version of the snapshot.</summary>
    public string timeStamp = "";

    /// <summary>
    /// Looked up at each use, so a snapshot loads around the entrance that is set at that time.
    /// </summary>
    static Vector3 Entrance => KZBattleSnapshot.RequiredEntrance.Transform.Position;

    /// <summary>
    /// Leaves the camera record as it is; SaveCameraSnapshot overwrites it.
    /// </summary>
    public void Clear()
    {
        characters.Clear();
        battleUniqueId = timeStamp = "";
    }

    /// <summary>The copy is shallow: both snapshots share their records.</summary>
    public void Copy(KZBattleSnapshotData source)
    {
        // A new list, so clearing one snapshot doesn't empty the other.
        characters = [.. source.characters];
        camera = source.camera;
        battleUniqueId = source.battleUniqueId;
        timeStamp = source.timeStamp;
    }

    public void SaveBattleCharacters(IEnumerable<KeyValuePair<string, SceneObject>> characterMap)
    {
        foreach (var (id, character) in characterMap)
            if (character) AddBattleCharacterData(id, character);
    }

    /// <summary>
    /// Records without a living model under their id are skipped. Records of child nodes are
    /// restored through their parent's children list, so they needn't be in the map.
    /// </summary>
    public void LoadBattleCharacters(IEnumerable<KeyValuePair<string, SceneObject>> characterMap)
    {
        var models = characterMap.ToDictionary();
        foreach (var record in characters)
            if (models.TryGetValue(record.uniqueId, out var model) && model) LoadBattleCharacterData(record, model);
    }

    /// <summary>
    /// Calls itself for child nodes and adds its own record last, which puts children before
    /// parents in the list. A child at sibling index 2 of "hero" gets the id "hero_child3".
    /// </summary>
    public KZSnapshotCharacter AddBattleCharacterData(string uniqueId, SceneObject character)
    {
        var place = character.Transform;
        // Despite its name, localPosition is the world position less the entrance's: 12 with the
        // entrance at 10 is stored as 2. Angles and scale are truly local.
        var record = new KZSnapshotCharacter
        {
            uniqueId = uniqueId,
            localPosition = place.Position - Entrance,
            localEulerAngles = place.LocalEulerAngles,
            localScale = place.LocalScale,
        };

        var binding = character.GetBelow<KZPrefabNodeBindingComponent>(inactive: true);
        // Without a binding the record has no nodes and no children, but placement and look are
        // still saved.
        if (binding) record.nodeList.AddRange(Nodes(binding));
        else Log.Error("BattleSnapshot ParseBattleCharacterData Error!! Not Find KZPrefabNodeBindingComponent.");

        var look = character.GetBelow<KZPrefabShaderFinderComponent>(inactive: true);
        if (look)
        {
            record.shaderTransparency = look.GetTransparency();
            record.shaderAlbedo = look.GetAlbedo();
            // Each material becomes one string joined by '|', which LoadBattleCharacterData splits
            // into name, path and values.
            record.addMaterials.AddRange(look.GetAddMaterails().Values.Select(static config => string.Join('|', config)));
            record.copyPropertys.AddRange(look.GetCopyPropertys());
        }

        if (binding)
        {
            foreach (var child in ChildNodes(binding))
                record.children.Add(AddBattleCharacterData($"{uniqueId}_child{child.SiblingIndex + 1}", child.Object));
        }
        characters.Add(record);
        return record;
    }

    /// <summary>
    /// Children come last because their world positions are set directly; moving the parent
    /// afterwards would carry them away.
    /// </summary>
    public void LoadBattleCharacterData(KZSnapshotCharacter record, SceneObject character)
    {
        var place = character.Transform;
        place.Position = record.localPosition + Entrance;
        place.LocalEulerAngles = record.localEulerAngles;
        place.LocalScale = record.localScale;

        var binding = character.GetBelow<KZPrefabNodeBindingComponent>(inactive: true);
        if (binding)
        {
            // A saved node that the model lacks is skipped, and a node without a record keeps its
            // state.
            foreach (var saved in record.nodeList)
            {
                var node = binding.FindTransformByName(saved.name);
                if (!node) continue;
                node.Object.SetActive(saved.active);
                node.LocalPosition = saved.localPosition;
                node.LocalEulerAngles = saved.localEulerAngles;
                node.LocalScale = saved.localScale;
            }
        }

        var look = character.GetBelow<KZPrefabShaderFinderComponent>(inactive: true);
        if (look)
        {
            look.SetTransparency(record.shaderTransparency);
            look.SetAlbedo(record.shaderAlbedo);
            // "glow|mat/a|1|2" gives the name "glow", the path "mat/a" and the values 1 and 2. An
            // entry with fewer than two parts is ignored.
            foreach (var config in record.addMaterials)
                if (config.Split('|') is [var name, var path, .. var values]) look.AddMaterail(name, path, values);
            // The first two entries are the materials and the rest are property names, so fewer
            // than three entries copy nothing.
            if (record.copyPropertys is [var from, var to, _, ..])
                look.CopyPropertyFromOtherMaterial(from, to, [.. record.copyPropertys[2..]]);
        }

        if (!binding) return;
        // Zip pairs by order and stops at the shorter side: with three nodes and two records, the
        // third node stays untouched.
        foreach (var (child, saved) in ChildNodes(binding).Zip(record.children)) LoadBattleCharacterData(saved, child.Object);
    }

    /// <summary>
    /// Without a main camera the earlier values stay, and without a profile the earlier effect
    /// settings do.
    /// </summary>
    public void SaveCameraSnapshot()
    {
        var main = Camera.Main;
        if (!main) return;
        camera.position = main.Transform.Position - Entrance;
        // Subtracted per axis and added back on loading: a camera at 120 with the entrance at 90
        // is stored as 30.
        camera.eulerAngles = main.Transform.EulerAngles - KZBattleSnapshot.RequiredEntrance.Transform.EulerAngles;
        camera.color = main.Background;
        camera.orthographicSize = main.OrthographicSize;
        var profile = ProfileOf(main);
        if (!profile) return;

        Keep(out camera.depthOfFieldEnable, out camera.depthOfField);
        Keep(out camera.bloomEnable, out camera.bloom);
        Keep(out camera.colorGradingEnable, out camera.colorGrading);
        Keep(out camera.chromaticAberrationEnable, out camera.chromaticAberration);
        Keep(out camera.vignetteEnable, out camera.vignette);

        // An effect that the profile lacks is kept as null and disabled.
        void Keep<T>(out bool enabled, out T? setting) where T : PostSetting
        {
            setting = profile.Get<T>();
            enabled = setting?.enabled.value ?? false;
        }
    }

    public void LoadCameraSnapshot()
    {
        var main = Camera.Main;
        if (!main) return;
        main.Transform.Position = camera.position + Entrance;
        main.Transform.EulerAngles = camera.eulerAngles + KZBattleSnapshot.RequiredEntrance.Transform.EulerAngles;
        main.Background = camera.color;
        main.OrthographicSize = camera.orthographicSize;
        var profile = ProfileOf(main);
        if (!profile) return;

        PostProcessingUtils.ReplaceAndEnableSetting(profile, camera.depthOfField, camera.depthOfFieldEnable);
        PostProcessingUtils.ReplaceAndEnableSetting(profile, camera.bloom, camera.bloomEnable);
        PostProcessingUtils.ReplaceAndEnableSetting(profile, camera.colorGrading, camera.colorGradingEnable);
        PostProcessingUtils.ReplaceAndEnableSetting(profile, camera.chromaticAberration, camera.chromaticAberrationEnable);
        PostProcessingUtils.ReplaceAndEnableSetting(profile, camera.vignette, camera.vignetteEnable);
    }

    /// <summary>
    /// Null without a volume or a profile; both callers then leave the effects alone.
    /// </summary>
    static PostProfile? ProfileOf(Camera camera)
    {
        var volume = camera.Get<PostVolume>();
        return volume ? volume.Profile : null;
    }

    /// <summary>
    /// Skips nodes whose object is gone. The stored name is the binding's key, which loading passes
    /// to FindTransformByName.
    /// </summary>
    static IEnumerable<KZSnapshotCharacterNode> Nodes(KZPrefabNodeBindingComponent binding) =>
        from node in binding.nodeDic
        where node.Value
        select new KZSnapshotCharacterNode
        {
            name = node.Key,
            active = node.Value.Object.Active,
            localPosition = node.Value.LocalPosition,
            localEulerAngles = node.Value.LocalEulerAngles,
            localScale = node.Value.LocalScale,
        };

    /// <summary>
    /// Yields direct children of the binding's own transform in sibling order. Saving and loading
    /// both use it, and their pairing by position depends on that order.
    /// </summary>
    static IEnumerable<Transform> ChildNodes(KZPrefabNodeBindingComponent binding) =>
        Enumerable.Range(0, binding.Transform.ChildCount)
            .Select(binding.Transform.GetChild)
            .Where(static child => child.Name.StartsWith(ChildPrefix, System.StringComparison.Ordinal));
}
