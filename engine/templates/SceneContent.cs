using System;
using System.Collections.Generic;
using Engine.Scenes;

namespace Engine;

/// <summary>What a packed scene holds, read but not yet alive.</summary>
sealed class SceneContent
{
    public IReadOnlyList<SceneObject> Roots { get; private init; } = [];

    /// <summary>The settings records that stand beside the objects.</summary>
    public IReadOnlyList<object> Settings { get; private init; } = [];

    /// <summary>Throws <see cref="System.IO.InvalidDataException"/> when the bytes are damaged.</summary>
    public static SceneContent Read(in AssetData data) => throw new NotImplementedException();

    /// <summary>Puts everything into the scene; the first creation step already finds all of it.</summary>
    public void Enter(Scene scene) => throw new NotImplementedException();
}
