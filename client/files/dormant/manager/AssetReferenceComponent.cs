using System.Collections.Generic;
using Engine;

namespace Veltra.Framework;

/// <summary>The assets that its object uses. They are released when the object is destroyed.</summary>
public sealed class AssetReferenceComponent : ScriptComponent
{
    readonly HashSet<EngineObject> _references = [];

    /// <summary>False when the object uses it already.</summary>
    public bool AddReference(EngineObject asset) => _references.Add(asset);

    public bool RemoveRef(EngineObject asset) => _references.Remove(asset);

    protected override void DestroyStep()
    {
        if (AssetManager.Instance is var manager && manager)
        {
            foreach (var asset in _references) manager.UnReferenceAsset(asset);
        }
        _references.Clear();
    }
}
