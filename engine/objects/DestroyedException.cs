using System;

namespace Engine;

/// <summary>Thrown on use of an engine object that equals null: it is destroyed, or an asset whose bundle isn't loaded yet.</summary>
public sealed class DestroyedException(Type type, string name, bool awaited)
    : InvalidOperationException(
        $"{type.Name} '{name}' {(awaited ? "is in a bundle that is not loaded" : "has been destroyed")} but is being used");
