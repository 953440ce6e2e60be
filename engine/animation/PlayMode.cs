namespace Engine;

/// <summary>What becomes of the clips that a player plays already when another one is started.</summary>
public enum PlayMode { StopOthers, KeepOthers }
