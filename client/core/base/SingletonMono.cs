using Engine;

namespace KZ;

/// <summary>
/// Base of the managers that are components. The first one created is the instance. A duplicate destroys itself, but the rest of
/// its derived creation step and its <see cref="OnClear"/> still run, so neither may touch what the instance owns.
/// </summary>
public abstract class SingletonMono<T> : ScriptComponent where T : SingletonMono<T>
{
    /// <summary>Null until one has been created.</summary>
    public static T? instance { get; private set; }

    protected override void CreateStep()
    {
        if (instance != null)
        {
            SceneObject.Destroy(this);
            return;
        }
        instance = (T)this;
        OnInit();
    }

    protected override void DestroyStep()
    {
        try { OnClear(); }
        finally { if (ReferenceEquals(instance, this)) instance = null; }
    }

    protected virtual void OnInit() { }

    protected virtual void OnClear() { }
}
