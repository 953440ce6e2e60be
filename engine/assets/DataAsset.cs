using System;

namespace Engine;

/// <summary>A settings asset: a class with saved members, filled from a file of the content or made in memory.</summary>
public abstract class DataAsset : EngineObject, IPackedAsset
{
    /// <summary>Makes one in memory; its creation step has run when this returns.</summary>
    public static T Create<T>() where T : DataAsset, new()
    {
        var asset = new T();
        asset.Begin();
        return asset;
    }

    /// <summary>Called once, when its members are set.</summary>
    protected virtual void CreateStep() { }

    /// <summary>Called once, when it is destroyed.</summary>
    protected virtual void DestroyStep() { }

    internal sealed override void Release()
    {
        try { DestroyStep(); }
        catch (Exception e) { Log.Exception(e, $"{LastName}: {GetType().Name}"); }
    }

    void IPackedAsset.Load(in AssetData data)
    {
        TreeReader.Fill(this, data);
        Begin();
    }

    internal void Begin()
    {
        try { CreateStep(); }
        catch (Exception e) { Log.Exception(e, $"{LastName}: {GetType().Name}"); }
    }
}
