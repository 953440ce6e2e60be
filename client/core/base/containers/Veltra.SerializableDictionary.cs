using Engine;

namespace Veltra;

/// <summary>The tolerant variant: for a duplicate key the last value wins, and a pair with a null or destroyed key is skipped.</summary>
public class SerializableDictionary<TKey, TValue> : Orv.SerializableDictionary<TKey, TValue> where TKey : notnull
{
    private protected override void Restore(TKey key, TValue value)
    {
        if (EngineObject.Exists(key)) this[key] = value;
        else Log.Error("LODPrefab Transform is null ");
    }
}

public sealed class DictionaryOfStringAndInt : SerializableDictionary<string, int>;

public sealed class DictionaryOfTransformAndInt : SerializableDictionary<Transform, int>;
