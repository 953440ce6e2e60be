using Engine;

namespace Veltra.Framework;

/// <summary>Base of a component that is created on first use, on an object that is kept across scenes. Main thread only.</summary>
public abstract class SingletonComponent<T> : ScriptComponent where T : SingletonComponent<T>, new()
{
    static T? _instance;

    static SingletonComponent() => Game.Ended += static () => _instance = null;

    public static T GetInstance()
    {
        if (_instance != null) return _instance;
        var holder = new SceneObject(typeof(T).FullName!);
        SceneObject.KeepAcrossScenes(holder);
        return _instance = holder.Add<T>();
    }

    public abstract void Init();

    public abstract void Final();
}
