using Engine;

/// <summary>Marks the root of a water surface.</summary>
public sealed class VesperWater : ScriptComponent;
