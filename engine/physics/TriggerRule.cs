namespace Engine;

/// <summary>Whether a ray is stopped by triggers too.</summary>
public enum TriggerRule { Hit, Ignore }
