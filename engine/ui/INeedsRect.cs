namespace Engine;

/// <summary>Marks a component that needs a <see cref="RectTransform"/>. Adding it replaces the object's plain transform with one.</summary>
public interface INeedsRect;
