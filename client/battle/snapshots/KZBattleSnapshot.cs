using System;
using System.Collections.Generic;
using System.IO;
using Engine;

namespace KZ;

/// <summary>
/// The scripts' store of battle snapshots: by name in memory, and as files of the persistent folder. The scripts also register the
/// characters, and the object to which positions are relative.
/// </summary>
public static class KZBattleSnapshot
{
    static readonly Dictionary<string, KZBattleSnapshotData> _pathToSnapshot = [];
    static readonly Dictionary<KZBattleSnapshotData, string> _snapshotToPath = [];
    static SceneObject? _battleEnterPosObject;

    static KZBattleSnapshot() => Game.Ended += static () =>
    {
        characterMap.Clear();
        _pathToSnapshot.Clear();
        _snapshotToPath.Clear();
        _battleEnterPosObject = null;
    };

    /// <summary>The scripts' characters by their ids, in the order of addition.</summary>
    public static OrderedDictionary<string, SceneObject> characterMap { get; } = [];

    internal static SceneObject RequiredEntrance =>
        _battleEnterPosObject
            ? _battleEnterPosObject
            : throw new InvalidOperationException("Call SetBattleEnterPos first: positions count from that object");

    public static string GetSnapshotRoot() => Utils.GetRootPath();

    /// <exception cref="ArgumentException">The name would leave the persistent folder.</exception>
    public static string GetSnapshotFilePath(string name) =>
        OutsideName.FileIn(GetSnapshotRoot(), name + ".txt")
            ?? throw new ArgumentException($"'{name}' can't name a battle snapshot", nameof(name));

    public static void ClearCharacters() => characterMap.Clear();

    public static void SetCharacters(string[] ids, SceneObject[] objects)
    {
        ClearCharacters();
        for (int i = 0; i < ids.Length; i++) characterMap.Add(ids[i], objects[i]);
    }

    /// <summary>A known id keeps its object.</summary>
    public static void AddCharacter(string id, SceneObject character) => characterMap.TryAdd(id, character);

    public static void RemoveCharacter(string id) => characterMap.Remove(id);

    public static SceneObject? GetCharacterModel(string id) => characterMap.GetValueOrDefault(id);

    public static void SetBattleEnterPos(SceneObject? go) => _battleEnterPosObject = go;

    public static SceneObject? GetBattleEnterPos() => _battleEnterPosObject;

    /// <summary>Reads the file of that name. Returns an empty snapshot if it is missing, broken or of another battle.</summary>
    public static KZBattleSnapshotData GetBattleSnapshot(string battleUniqueId, string name)
    {
        string path = GetSnapshotFilePath(name);
        if (_pathToSnapshot.Remove(name, out var old)) _snapshotToPath.Remove(old);

        var snapshot = SnapshotFile.Read(path);
        if (snapshot == null || snapshot.battleUniqueId != battleUniqueId) snapshot = DataAsset.Create<KZBattleSnapshotData>();
        _pathToSnapshot[name] = snapshot;
        _snapshotToPath[snapshot] = name;
        return snapshot;
    }

    public static bool IsBattleSnapshotValid(KZBattleSnapshotData? snapshot, string battleUniqueId, string key)
    {
        string id = snapshot ? snapshot.battleUniqueId : "", time = GetBattleSnapshotTimeStamp(snapshot);
        Log.Line($"IsBattleSnapshotValid(), {battleUniqueId}, {key}, {id}, {time}");
        return snapshot && id == battleUniqueId && time == key;
    }

    public static string GetBattleSnapshotTimeStamp(KZBattleSnapshotData? snapshot) => snapshot ? snapshot.timeStamp : "";

    /// <summary>Records the scene. A snapshot that came from <see cref="GetBattleSnapshot"/> is also written to its file.</summary>
    public static void Save(KZBattleSnapshotData? snapshot, string battleUniqueId, string timeStamp)
    {
        if (!snapshot) return;
        _ = RequiredEntrance;
        snapshot.Clear();
        snapshot.battleUniqueId = battleUniqueId;
        snapshot.timeStamp = timeStamp;
        snapshot.SaveBattleCharacters(characterMap);
        snapshot.SaveCameraSnapshot();
        WriteFile(snapshot);
    }

    /// <summary>Restores the scene.</summary>
    public static void Load(KZBattleSnapshotData? snapshot)
    {
        if (!snapshot) return;
        snapshot.LoadCameraSnapshot();
        snapshot.LoadBattleCharacters(characterMap);
    }

    /// <summary>Empties the snapshot, but not its file.</summary>
    public static void Clear(KZBattleSnapshotData? snapshot)
    {
        if (snapshot) snapshot.Clear();
    }

    public static void Copy(KZBattleSnapshotData? source, KZBattleSnapshotData? target)
    {
        if (!source || !target) return;
        target.Copy(source);
        WriteFile(target);
    }

    public static void CopyFile(string sourceName, string targetName) =>
        WholeFile.Write(GetSnapshotFilePath(targetName), File.ReadAllBytes(GetSnapshotFilePath(sourceName)));

    static void WriteFile(KZBattleSnapshotData snapshot)
    {
        if (_snapshotToPath.TryGetValue(snapshot, out var name)) SnapshotFile.Write(GetSnapshotFilePath(name), snapshot);
    }
}
