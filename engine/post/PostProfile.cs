using System;
using System.Collections.Generic;
using System.Linq;

namespace Engine;

/// <summary>A look for pictures: at most one setting for each kind of effect.</summary>
public sealed class PostProfile : DataAsset
{
    [Saved("settings")] List<PostSetting?> _settings = [];

    internal List<PostSetting?> Settings => _settings;

    /// <summary>The setting of a class, or null. For <see cref="PostSetting"/> itself, the first one.</summary>
    public T? Get<T>() where T : PostSetting => (T?)Get(typeof(T));

    public PostSetting? Get(Type type)
    {
        foreach (var setting in _settings)
            if (type.IsInstanceOfType(setting)) return setting;
        return null;
    }

    public bool Has<T>() where T : PostSetting => Has(typeof(T));

    public bool Has(Type type) => Get(type) is not null;

    /// <summary>Adds a setting, replacing one of the same class.</summary>
    public void Add(PostSetting setting)
    {
        Remove(setting.GetType());
        _settings.Add(setting);
    }

    public bool Remove<T>() where T : PostSetting => Remove(typeof(T));

    /// <summary>Removes what <see cref="Get(Type)"/> returns.</summary>
    public bool Remove(Type type) => Get(type) is { } setting && _settings.Remove(setting);

    /// <summary>Drops nulls (classes that this program doesn't know) and duplicates from loaded content.</summary>
    protected override void CreateStep() =>
        _settings = [.. _settings.Where(static s => s is not null).DistinctBy(static s => s!.GetType())];
}
