namespace Engine;

/// <summary>The most bones that move one vertex of a skinned mesh.</summary>
public enum BlendWeights { One = 1, Two = 2, Four = 4 }
