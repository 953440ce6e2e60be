using System.Collections.Generic;
using Engine;

namespace Reel;

/// <summary>Scene objects that the clips of a cutscene find by name, whatever its case.</summary>
public sealed class CutsceneReferObjects
{
    readonly Dictionary<string, SceneObject> _mRefObjects = [];

    /// <summary>Throws when the name is taken already.</summary>
    public void AddRef(string name, SceneObject obj) => _mRefObjects.Add(name.ToLowerInvariant(), obj);

    public SceneObject? FindRefByName(string name) => _mRefObjects.GetValueOrDefault(name.ToLowerInvariant());
}
