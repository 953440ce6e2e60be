using Engine;

namespace Veltra;

/// <summary>The forgiving kind: of a key that is stored twice the last value counts, and a pair whose key is gone is left out.</summary>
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
