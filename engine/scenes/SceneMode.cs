namespace Engine.Scenes;

/// <summary>Whether a loaded scene takes the place of the open ones or joins them.</summary>
public enum SceneMode { Single, Additive }
