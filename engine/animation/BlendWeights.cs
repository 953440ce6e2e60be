namespace Engine;

/// <summary>By how many bones each vertex of a skinned mesh is moved at most.</summary>
public enum BlendWeights { One = 1, Two = 2, Four = 4 }
