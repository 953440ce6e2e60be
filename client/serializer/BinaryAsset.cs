using System;
using System.Collections.Generic;
using System.IO;
using System.Text;
using Engine;

namespace Veltra;

/// <summary>An asset that stores an object with all that it refers to: its data as bytes, and beside them the engine objects.</summary>
public class BinaryAsset : DataAsset, IObjectContainer, Serialize.ISaver, Serialize.ILoader
{
    [Saved] List<EngineObject>? _objects;
    [Saved] byte[]? _byteStream;

    public static bool TestBuild => false;

    public int Count => _objects?.Count ?? 0;

    public EngineObject? this[int index] => index >= 0 && index < Count ? _objects![index] : null;

    public int Add(EngineObject o)
    {
        _objects ??= [];
        _objects.Add(o);
        return _objects.Count - 1;
    }

    public void Clear() => _objects?.Clear();

    void Serialize.ISaver.Clear() => ClearSave();

    public void ClearSave()
    {
        _objects = null;
        _byteStream = null;
    }

    /// <summary>
    /// Replaces the stored data. The engine objects of earlier saves stay in the list until <see cref="ClearSave"/>. When it fails,
    /// data and list stay as they were.
    /// </summary>
    /// <param name="type">The class whose members are stored: that of the object or one of its bases.</param>
    public virtual bool Save(Serialize.Option option, Type type, object o)
    {
        var objectCount = Count;
        var saved = false;
        try
        {
            using var references = new SerializeRef.Context(option, type, o);
            using var stream = new MemoryStream();
            saved = new BinarySerializer.Saver(option, this, stream, Encoding.UTF8).Save(type, o);
            if (saved) _byteStream = stream.ToArray();
        }
        finally
        {
            if (!saved) _objects?.RemoveRange(objectCount, Count - objectCount);
        }
        return saved;
    }

    /// <summary>Sets the members of an object to what was saved with the same option and type.</summary>
    public virtual bool Load(Serialize.Option option, Type type, object o)
    {
        if (_byteStream is null) return false;
        using var references = new SerializeRef.Context(option, type, o);
        return new BinarySerializer.Loader(option, this, _byteStream, Encoding.UTF8).Load(type, o);
    }

    /// <summary>Only an editor has shaders to reassign.</summary>
    public void ReassignShader() { }
}
