using Engine;

namespace KZ;

/// <summary>Does nothing; test scenes may hold it.</summary>
public sealed class UICrowdLayout : ScriptComponent;
