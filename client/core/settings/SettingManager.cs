using System;
using System.Collections.Generic;
using Engine;
using Veltra.Core.FileSystem;

namespace Veltra.Framework;

/// <summary>One setting of each registered type: read from the virtual file system on first use, or as it is made where it has no file.</summary>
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
    public static void Register<T>(string filePath, bool buildWith) where T : ISetting, new() => s_slots.Add(typeof(T), new Slot(filePath, buildWith));

    /// <summary>Whether the setting's file belongs into the app package.</summary>
    public static bool IsBuildWith(Type type) => SlotOf(type).BuildWith;

    public static string GetSettingPath<T>() where T : ISetting => SlotOf(typeof(T)).Path;

    /// <summary>A file that can't be read throws, now and at the next call.</summary>
    public static T Get<T>() where T : class, ISetting, new()
    {
        var slot = SlotOf(typeof(T));
        return (T?)slot.Setting ?? Keep(slot, VFileSystem.ExistsFile(slot.Path) ? StoredObject.Read<T>(VFileSystem.ReadAllBytes(slot.Path)) : new T());
    }

    /// <summary>A fresh setting takes the place of the one that is kept.</summary>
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

    /// <summary>When the setting is dirty, writes the one that is kept of its type into the outer package. It stays dirty.</summary>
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

    static Slot SlotOf(Type type) => s_slots.GetValueOrDefault(type) ?? throw new VeltraException($"Setting '{type}' hasn't been registered.");

    static void Reset()
    {
        s_slots.Clear();
        s_dirty.Clear();
        Register<VeltraSetting>("VeltraSetting/VeltraSetting", buildWith: true);
        Register<VFileSetting>("VeltraSetting/VFileSetting", buildWith: false);
    }
}
