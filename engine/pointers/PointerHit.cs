namespace Engine.Pointers;

/// <summary>An object under a screen point, and the camera through which it is seen. The camera is null for overlays.</summary>
public readonly record struct PointerHit(SceneObject? Object, Camera? Camera);
