using Engine;

namespace Veltra;

/// <summary>
/// Base of a component that is looked up in the scenes, or else created on an object that is kept across scenes. Main thread only.
/// </summary>
public abstract class SingletonMono<T> : ScriptComponent where T : SingletonMono<T>, new()
{
    static T? m_instance;

    static SingletonMono() => Game.Ended += static () => m_instance = null;

    public static T Instance
    {
        get
        {
            if (m_instance == null) m_instance = SceneObject.FindFirst<T>();
            if (m_instance != null) return m_instance;
            var holder = new SceneObject();
            m_instance = holder.Add<T>();
            if (holder.Name == SceneObject.DefaultName) holder.Name = "(singleton)" + typeof(T).FullName;
            SceneObject.KeepAcrossScenes(holder);
            return m_instance;
        }
    }
}
