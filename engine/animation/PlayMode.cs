namespace Engine;

/// <summary>What happens to the clips that are playing when another one is started.</summary>
public enum PlayMode { StopOthers, KeepOthers }
