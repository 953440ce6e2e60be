using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>Writes a checked draft in the packed form that the game reads.</summary>
public static class TreeWriter
{
    /// <summary>The packed bytes, and the assets that they refer to by number.</summary>
    public static (byte[] Bytes, IReadOnlyList<AssetReference> References) Write(DraftTree tree) => throw new NotImplementedException();
}
