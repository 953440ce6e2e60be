using System;
using System.Collections.Generic;
using Engine;
using Veltra.Core.FileSystem;

namespace Veltra.Framework;

/// <summary>
/// Keeps one setting of each registered type. It is read from the virtual file system on first use; without a file it has its defaults.
/// </summary>
public static class SettingManager
{
    sealed record Slot(string Path, bool BuildWith)
    {
        public ISetting? Setting;
    }

    static readonly Dictionary<Type, Slot> s_slots = [];
    static readonly HashSet<ISetting> s_dirty = [];

    static SettingManager()
    {
        Reset();
        Game.Ended += Reset;
    }

    /// <summary>A type can be registered once.</summary>
    public static void Register<T>(string filePath, bool buildWith) where T : ISetting, new() =>
        s_slots.Add(typeof(T), new Slot(filePath, buildWith));

    /// <summary>Whether the setting's file belongs into the app package.</summary>
    public static bool IsBuildWith(Type type) => SlotOf(type).BuildWith;

    public static string GetSettingPath<T>() where T : ISetting => SlotOf(typeof(T)).Path;

    /// <summary>Throws when the file can't be read; the next call tries again.</summary>
    public static T Get<T>() where T : class, ISetting, new()
    {
        var slot = SlotOf(typeof(T));
        if (slot.Setting is not null) return (T)slot.Setting;
        return Keep(slot, VFileSystem.ExistsFile(slot.Path) ? StoredObject.Read<T>(VFileSystem.ReadAllBytes(slot.Path)) : new T());
    }

    /// <summary>Replaces the cached setting with a new one.</summary>
    public static T New<T>() where T : class, ISetting, new() => Keep(SlotOf(typeof(T)), new T());

    public static void SetDirty(ISetting setting)
    {
        SlotOf(setting.GetType());
        s_dirty.Add(setting);
    }

    public static bool IsDirty(ISetting setting)
    {
        SlotOf(setting.GetType());
        return s_dirty.Contains(setting);
    }

    /// <summary>If the setting is dirty, writes the cached setting of its type into the outer package. It stays dirty.</summary>
    public static void Save(ISetting setting)
    {
        var slot = SlotOf(setting.GetType());
        if (IsDirty(setting)) WholeFile.Write(OuterPackage.GetRealPath(slot.Path), StoredObject.Write(slot.Setting ?? setting));
    }

    static T Keep<T>(Slot slot, T setting) where T : ISetting
    {
        setting.Initialize();
        slot.Setting = setting;
        return setting;
    }

    static Slot SlotOf(Type type) =>
        s_slots.GetValueOrDefault(type) ?? throw new VeltraException($"Setting '{type}' hasn't been registered.");

    static void Reset()
    {
        s_slots.Clear();
        s_dirty.Clear();
        Register<VeltraSetting>("VeltraSetting/VeltraSetting", buildWith: true);
        Register<VFileSetting>("VeltraSetting/VFileSetting", buildWith: false);
    }
}
