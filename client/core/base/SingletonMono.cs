using Engine;

namespace KZ;

/// <summary>
/// Base of the managers that are components. The first one counts. A later one destroys itself, but the rest of its derived
/// creation step and its <see cref="OnClear"/> still run: neither may touch what the first one owns.
/// </summary>
public abstract class SingletonMono<T> : ScriptComponent where T : SingletonMono<T>
{
    /// <summary>None until one has been created.</summary>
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
