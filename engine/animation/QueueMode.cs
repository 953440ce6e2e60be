namespace Engine;

/// <summary>When a clip has its turn. Exists for scripts that name it; the engine itself starts clips at once.</summary>
public enum QueueMode { AfterOthers, Now }
