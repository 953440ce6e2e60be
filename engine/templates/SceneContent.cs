using System.Collections.Generic;
using Engine.Scenes;

namespace Engine;

/// <summary>The objects and settings of a packed scene, read but not yet in a scene.</summary>
sealed record SceneContent(IReadOnlyList<SceneObject> Roots, IReadOnlyList<ISceneSettings> Settings)
{
    /// <summary>Throws <see cref="System.IO.InvalidDataException"/> when the bytes are damaged.</summary>
    public static SceneContent Read(in AssetData data) => TreeReader.Scene(data);

    /// <summary>Puts everything into the scene; the first creation step already finds all of it.</summary>
    public void Enter(Scene scene) => SceneObject.Enter(Roots, scene);
}
