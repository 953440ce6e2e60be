using Engine;

namespace KZ;

/// <summary>Base of a settings asset of which one is made in memory on first use.</summary>
public abstract class SingletonScriptable<T> : DataAsset where T : SingletonScriptable<T>, new()
{
    static T? _instance;

    static SingletonScriptable() => Game.Ended += static () => _instance = null;

    public static T Instance => _instance != null ? _instance : _instance = Create<T>();

    protected override void CreateStep() => HandleOnEnable();

    protected virtual void HandleOnEnable() { }
}
