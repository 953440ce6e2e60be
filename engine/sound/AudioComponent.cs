namespace Engine;

/// <summary>Base of the components that are heard.</summary>
public abstract class AudioComponent : Behaviour;
