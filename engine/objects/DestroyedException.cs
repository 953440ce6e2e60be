using System;

namespace Engine;

/// <summary>Somebody used an engine object after its destruction.</summary>
public sealed class DestroyedException(Type type, string formerName)
    : InvalidOperationException($"{type.Name} '{formerName}' has been destroyed but is still being used");
