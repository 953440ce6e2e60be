namespace Engine;

/// <summary>What can be done to the sounds that an event has started.</summary>
public enum SoundAction { Stop, Pause, Resume }
