using System;

namespace Engine;

/// <summary>Reads the packed form of templates, scenes and settings assets.</summary>
static class TreeReader
{
    /// <summary>
    /// Fills the saved members of a settings asset, in place.
    /// Throws <see cref="System.IO.InvalidDataException"/> when the bytes are damaged.
    /// </summary>
    public static void Fill(EngineObject asset, in AssetData data) => throw new NotImplementedException();
}
