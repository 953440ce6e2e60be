using System;

namespace Engine;

/// <summary>Somebody used an engine object that is none: destroyed, or an asset whose bundle is not there yet.</summary>
public sealed class DestroyedException(Type type, string name, bool awaited)
    : InvalidOperationException($"{type.Name} '{name}' {(awaited ? "is in a bundle that is not loaded" : "has been destroyed")} but is being used");
