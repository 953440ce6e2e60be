namespace Engine.Pointers;

/// <summary>An object under a point of the screen, and the camera through which it is seen there; none for overlays.</summary>
public readonly record struct PointerHit(SceneObject? Object, Camera? Camera);
