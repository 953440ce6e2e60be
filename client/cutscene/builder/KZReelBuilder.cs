/*
 * Collects what a cutscene needs from the design tables into one KZSkillReelData. Both public
 * methods run through Build, which turns an exception into a logged error and null. A skill is
 * resolved to its performance row first and then shares _BuildReelDataImpl with plain cutscenes,
 * which reads the groups and tracks of the template and then expands the ranges of clips. A clip
 * brings in its configuration, and that its curves, prefab or audio, each stored once per record.
 * Loaded templates and curves stay in s_shared for later builds until Game.Ended is raised.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using Engine;

namespace KZ;

/// <summary>Sets up cutscenes from rows of the design tables, so that a new skill needs no template of its own.</summary>
public static partial class KZReelBuilder
{
    /// <summary>
    /// Kept as text because it takes the place of Initialize, which the "CameraSize" setter parses.
    /// </summary>
    const string DefaultCameraSize = "3.2";

    /// <summary>
    /// Not readonly, since the end of the game replaces the whole object and so drops all caches
    /// together.
    /// </summary>
    static Shared s_shared = new();

    /// <summary>
    /// A static constructor runs once, so the handler is subscribed a single time however many
    /// records are built.
    /// </summary>
    static KZReelBuilder() => Game.Ended += static () => s_shared = new();

    /// <summary>
    /// Builds the record of a skill's performance from an <see cref="SDBattleReel"/> row. Null when the skill has none, or its rows are
    /// faulty.
    /// </summary>
    public static KZSkillReelData? BuildCsharpSkillReelData(string battleReelId) =>
        Build(_BuildSkillReelDataImpl, battleReelId, "KZSkillReelBuild.Error{0}");

    /// <summary>Builds the record of an <see cref="SDReelBuild"/> row. Null when its rows are faulty.</summary>
    public static KZSkillReelData? BuildCsharpReelData(string reelBuildId) =>
        Build(_BuildReelDataImpl, reelBuildId, "KZReelBuild.Error{0}");

    /// <summary>
    /// A null that the builder itself returns passes through without a log entry, so only a fault
    /// is reported. After a fault the half-filled record is discarded.
    /// </summary>
    static KZSkillReelData? Build(Func<string, KZSkillReelData?> build, string id, string errorFormat)
    {
        try
        {
            return build(id);
        }
        catch (Exception fault)
        {
            Logger.LogErrChannel(LoggerChannel.Battle, errorFormat, $" {id}: {fault.Message}");
            return null;
        }
    }

    static KZSkillReelData? _BuildSkillReelDataImpl(string battleReelId)
    {
        var battleReel = Found(SDBattleReel.GetElement(battleReelId), battleReelId);
        // Type 0 marks a skill without a performance, which is no error.
        if (battleReel.PerformanceType == 0) return null;

        var performance = Found(SDSkillPerformance.GetElement(battleReel.ID), battleReel.ID);
        var data = _BuildReelDataImpl(performance.ReelID);
        data.sdPerformance = new();
        data.sdPerformance.SetData(performance);
        AddAnimations(data.enterAnimations, performance.ANMEnter);
        AddAnimations(data.exitAnimations, performance.ANMExit);
        // The entry "self,7,9" gives the group self the attach data of rows 7 and 9, in that
        // order. A group that occurs in two entries throws in AddPlayEffect.
        foreach (var entry in ActorEntries(performance.EffectID))
            data.AddPlayEffect(entry[0], new() { attachDataList = [.. entry.Skip(1).Select(LoadAttachData)] });
        foreach (var entry in ActorEntries(performance.AudioID))
        {
            // Each id gets a comma in front, the first one too: "self,12,15" is stored as ",12,15"
            // under self.
            data.AddPlayAudio(entry[0], string.Concat(entry.Skip(1).Select(static id => "," + id)));
            // The list holds only ids, so their settings are stored as well. An id without a row
            // fails the whole build.
            foreach (var id in entry.Skip(1)) AddAudioConfig(data, id);
        }
        return data;
    }

    static void AddAnimations(Dictionary<string, string> animations, string cell)
    {
        foreach (var entry in ActorEntries(cell))
        {
            // Parts after the second are ignored, so "self,Attack,Idle" adds only Attack.
            if (entry is not [var actor, var animation, ..])
                throw new InvalidDataException($"'{cell}' names an actor group without an animation");
            animations.Add(actor, animation);
        }
    }

    static KZSkillReelData _BuildReelDataImpl(string reelBuildId)
    {
        var build = Found(SDReelBuild.GetElement(reelBuildId), reelBuildId);
        var data = new KZSkillReelData { reelPath = Found(SDReelPath.GetElement(build.ReelPathID), build.ReelPathID).ReelPath };
        foreach (var row in _GetReelTemplates(build.ReelTemplateID))
        {
            // Adding throws on a known key, so a template may have just one row for each actor
            // group.
            data.AddActorGroupDefault(row.ActorName, row.ActorGroupSetting);
            // A row without a track sets only the group's default.
            if (SDHelper.GetSDIsZeroString(row.TrackName)) continue;
            data.AddActorOperationTrack(row.ActorName, row.TrackName);
            data.AddActorOperationTrackCode(row.ActorName, row.TrackOperation);
        }
        // The columns are read in this order, and each group's clipIds list keeps it.
        string[] clipGroups = [build.ClipGroup1, build.ClipGroup2, build.ClipGroup3, build.ClipGroup4, build.ClipGroup5];
        foreach (var ranges in clipGroups)
            if (!SDHelper.GetSDIsZeroString(ranges))
                foreach (var range in ConvertHelper.AToStrArray(ranges, limitVertical: true)) _AddRangeClipsToReelData(data, range);
        return data;
    }

    /// <summary>The rows of one template, in the order of the table.</summary>
    static IEnumerable<SDReelTemplate> _GetReelTemplates(string id)
    {
        var rows = SDReelTemplate.GetStrEleMap();
        if (rows is null) throw new InvalidDataException($"There is no table {nameof(SDReelTemplate)}");
        // An update of the content replaces the rows, and this cache has to follow.
        if (rows != s_shared.TemplateRows)
        {
            s_shared.TemplateRows = rows;
            // ToLookup reads the rows at once and keeps their order within each template.
            s_shared.ReelTemplates = rows.Values.Cast<SDReelTemplate>().ToLookup(static row => row.ReelTemplateID);
        }
        // A lookup answers an unknown key with an empty sequence instead of throwing, so the test
        // for rows is what detects a missing template.
        var template = s_shared.ReelTemplates![id];
        return template.Any() ? template : throw new InvalidDataException($"{nameof(SDReelTemplate)} has no rows of the template '{id}'");
    }

    static void _AddRangeClipsToReelData(KZSkillReelData data, string range)
    {
        if (ConvertHelper.AToRangeArray(range) is not [var first, var last, ..])
            throw new InvalidDataException($"'{range}' is no range of clips: a single one is written as 7-7");
        // Both ends are included: "3-5" adds the clips 3, 4 and 5. A gap in the ids throws in
        // Found, so a range may only span existing rows.
        for (var key = first; key <= last; key++) AddClip(data, Found(SDReelClip.GetElement(key), key));
    }

    static void AddClip(KZSkillReelData data, SDReelClip row)
    {
        // Ranges may name a clip repeatedly. Its data is stored once, but its id is added to the
        // group's list each time.
        if (!data.usingClips.ContainsKey(row.ReelClipID))
        {
            var clip = new KZReelClipData();
            clip.SetData(row);
            data.AddUsingClip(row.ReelClipID, clip);
        }
        // Unlike the lookups through Found, a missing configuration is accepted here, and the clip
        // is added without one.
        if (SDReelClipConfig.GetElement(row.Reset) is { } config) AddClipConfig(data, config);
        if (!data.actorClips.TryGetValue(row.ActorName, out var actorClips))
        {
            actorClips = new();
            data.AddActorClip(row.ActorName, actorClips);
        }
        actorClips.clipIds.Add(row.ReelClipID);
    }

    static void AddClipConfig(KZSkillReelData data, SDReelClipConfig row)
    {
        // Several clips can share a configuration, and adding its key again would throw.
        if (data.usingClipConfigs.ContainsKey(row.EventConfigID)) return;
        var config = new KZReelClipConfigData();
        config.SetData(row);
        data.AddUsingClipConfig(row.EventConfigID, config);

        if (!SDHelper.GetSDIsZeroString(row.Curve))
        {
            _HandleSharedAnimationCurve(data, row.Curve);
            if (!SDHelper.GetSDIsZeroString(row.SecondCurve)) _HandleSharedAnimationCurve(data, row.SecondCurve);
        }
        // The other types refer to nothing that has to be loaded besides their curves.
        switch (row.Type)
        {
            // Two configurations can name the same prefab. The guard keeps the second from adding
            // a key that is there.
            case "DataPrefab" when !data.usingDataPrefabs.ContainsKey(row.Initialize):
                data.AddUsingDataPrefab(row.Initialize, LoadAttachData(row.Initialize));
                break;
            case "Audio":
                AddAudioConfig(data, row.Initialize);
                break;
            case "CameraSize" when row.Initialize == "Default":
                // The record already holds this object, so the change shows there too. The table's
                // row keeps "Default".
                config.Initialize = DefaultCameraSize;
                break;
        }
    }

    static void AddAudioConfig(KZSkillReelData data, string id)
    {
        if (data.usingAudioConfigs.ContainsKey(id)) return;
        var audio = new KZAudioConfig();
        audio.SetData(Found(SDAudioConfig.GetElement(id), id));
        data.AddUsingAudioConfig(id, audio);
    }

    static KZAttachDataPrefab LoadAttachData(string id)
    {
        var row = Found(SDAttachDataPrefab.GetElement(id), id);
        // Each call makes new attach data, but the prefab in it is the cached one that other
        // records refer to as well.
        var attachData = new KZAttachDataPrefab { targetPrefab = _GetAttachEffectPrefab(row.Path) };
        attachData.SetData(row);
        return attachData;
    }

    static SceneObject _GetAttachEffectPrefab(string path)
    {
        var prefabs = s_shared.AttachEffectPrefabs;
        // A cached prefab that no longer tests as true is loaded again and replaces its entry.
        if (!prefabs.TryGetValue(path, out var prefab) || !prefab) prefabs[path] = prefab = LoadTemplate(path);
        return prefab;
    }

    static void _HandleSharedAnimationCurve(KZSkillReelData data, string path)
    {
        if (data.usingAnimCurves.ContainsKey(path)) return;
        var curves = s_shared.AnimationCurves;
        // The copies are destroyed with the entity root, so a cached one can be dead and has to be
        // tested before it is reused.
        if (!curves.TryGetValue(path, out var curve) || !curve) curves[path] = curve = LoadCurve(path);
        data.AddUsingAnimCurve(path, curve);
    }

    /// <summary>Copies the curve's template below the entity root, and so is destroyed with that.</summary>
    static KZAnimCurveComponent LoadCurve(string path)
    {
        var template = LoadTemplate(path);
        // Checked before the holder is created, so that a faulty template leaves no empty object
        // behind.
        if (!template.Get<KZAnimCurveComponent>())
            throw new InvalidDataException($"The template '{path}' has no {nameof(KZAnimCurveComponent)}");
        var holder = KZEntityMgr.getInstance.CreateObject();
        // The name is the last part of the path up to its first dot: "curves/Ease.prefab" gives
        // "Ease".
        holder.Name = path.Split('/', '\\')[^1].Split('.')[0];
        // The copy has the component because the template was just checked for it.
        return SceneObject.Copy(template, holder.Transform).Get<KZAnimCurveComponent>()!;
    }

    static SceneObject LoadTemplate(string path)
    {
        // An asset of another kind becomes null by the cast and is reported like a missing one.
        var template = ResourcesLoad.LoadObject(path) as SceneObject;
        return template ? template : throw new InvalidDataException($"There is no template '{path}'");
    }

    /// <summary>
    /// Makes a missing row an exception that names table and key, which Build then logs.
    /// </summary>
    static T Found<T>(T? row, object key) where T : StaticDataBase =>
        row ?? throw new InvalidDataException($"{typeof(T).Name} has no row '{key}'");

    /// <summary>Splits a cell such as "self,Attack|target,Dodge". Each entry begins with the name of an actor group.</summary>
    static string[][] ActorEntries(string cell) => SDHelper.GetSDIsZeroString(cell) ? [] : ConvertHelper.AToStr2DArray(cell);

    /// <summary>The caches that all builds of a run share. Their keys are the paths of templates.</summary>
    sealed class Shared
    {
        /// <summary>Templates, not copies: a copy would play at once, and be destroyed with its scene.</summary>
        public readonly Dictionary<string, SceneObject> AttachEffectPrefabs = [];

        /// <summary>
        /// One copy for each path, shared by the records that use it, so a change to its curve
        /// reaches all of them.
        /// </summary>
        public readonly Dictionary<string, KZAnimCurveComponent> AnimationCurves = [];

        /// <summary>The rows from which <see cref="ReelTemplates"/> was made.</summary>
        public Dictionary<string, StaticDataBase>? TemplateRows;

        /// <summary>
        /// Null until the first call of _GetReelTemplates, which sets it together with
        /// TemplateRows.
        /// </summary>
        public ILookup<string, SDReelTemplate>? ReelTemplates;
    }
}
