using System.Collections.Generic;
using Engine;

namespace KZ;

/// <summary>Tells the scripts which layers of a screen move, and how far each.</summary>
public sealed class CharacterLibraryLayerMoveRatio : ScriptComponent
{
    public List<LayerMoveRatio> layerMoveRatios = [];

    public SceneObject?[] GetLayerGameObjects() => [.. layerMoveRatios.ConvertAll(static entry => entry.layer)];

    /// <summary>In the order of <see cref="GetLayerGameObjects"/>.</summary>
    public float[] GetLayerMoveRatios() => [.. layerMoveRatios.ConvertAll(static entry => entry.moveRatio)];
}
