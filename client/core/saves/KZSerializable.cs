namespace KZ;

/// <summary>Base of a record that is saved on the device with its public fields and properties.</summary>
public abstract class KZSerializable<T> where T : KZSerializable<T>, new()
{
    /// <summary>The key that the record was loaded under; a key inside the file is ignored.</summary>
    public string? sKey { get; private set; }

    /// <summary>Returns a new record when the key's file is missing or unreadable.</summary>
    public static T Load(string key)
    {
        var saved = KZSerializeManager.Deserialize<T>(key);
        var record = saved ?? new T();
        record.sKey = key;
        record.OnInit(saved is not null);
        return record;
    }

    public virtual bool Save(string? key = null) => KZSerializeManager.Serialize(this, string.IsNullOrEmpty(key) ? sKey : key);

    /// <summary>The file stays as it is until the next save.</summary>
    public void Clear() => OnClear();

    protected virtual void OnInit(bool isLoadFromFile) { }

    protected virtual void OnClear() { }
}
