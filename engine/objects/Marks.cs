using System;

namespace Engine;

/// <summary>Notes on an object for tools. The engine only keeps them.</summary>
[Flags]
public enum Marks { None = 0, Hidden = 1, NeverSaved = 2 }
