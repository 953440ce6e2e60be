using Engine;

namespace KZ;

/// <summary>
/// Base of the managers that are plain objects, made on first use. <see cref="OnInit"/> runs before the body of the
/// derived constructor: set members in their initialisers.
/// </summary>
public abstract class SingletonPtr<T> where T : SingletonPtr<T>
{
    static T? _instance;

    static SingletonPtr() => Game.Ended += DestroyInstance;

    /// <summary>The newest object becomes the instance, also one that is created with <c>new</c>.</summary>
    protected SingletonPtr()
    {
        _instance = (T)this;
        OnInit();
    }

    public static T getInstance => _instance ?? Construct.New<T>();

    /// <summary>Forgets the instance; the next use makes a new one.</summary>
    public static void DestroyInstance()
    {
        var old = _instance;
        _instance = null;
        old?.OnDestroy();
    }

    protected virtual void OnInit() { }

    protected virtual void OnDestroy() { }
}
