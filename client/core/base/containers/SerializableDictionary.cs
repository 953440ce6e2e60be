/*
 * Keeps the pairs in two parallel lists for saving, while the entries themselves live in the base
 * dictionary. BeforeSave refills both lists from the entries, and AfterLoad rebuilds the entries
 * through Restore, which a subclass can override. Between these calls the lists don't follow
 * changes to the dictionary.
 */
using System;
using System.Collections.Generic;
using Engine;

namespace Orv;

/// <summary>A dictionary that is saved in templates and copies as two lists of equal length. A duplicate key is an error.</summary>
public class SerializableDictionary<TKey, TValue> : Dictionary<TKey, TValue>, ISavedHooks where TKey : notnull
{
    [Saved] internal List<TKey> _keys = [];
    [Saved] internal List<TValue> _values = [];

    public void BeforeSave() => (_keys, _values) = ([.. Keys], [.. Values]);

    public void AfterLoad()
    {
        // Entries left from before the load would make Add throw on the same key.
        Clear();
        if (_keys.Count != _values.Count)
            throw new Exception($"there are {_keys.Count} keys and {_values.Count} values after deserialization. "
                + "Make sure that both key and value types are serializable.");
        for (var i = 0; i < _keys.Count; i++) Restore(_keys[i], _values[i]);
    }

    private protected virtual void Restore(TKey key, TValue value) => Add(key, value);
}

public sealed class DictionaryOfIntAndInt : SerializableDictionary<int, int>;

public sealed class DictionaryOfIntAndString : SerializableDictionary<int, string>;

public sealed class DictionaryOfStringAndInt : SerializableDictionary<string, int>;

public sealed class DictionaryOfStringAndString : SerializableDictionary<string, string>;
