namespace Engine;

/// <summary>A component of a canvas. An object that has none yet gets a <see cref="RectTransform"/> with it, in the same place of the tree.</summary>
public interface INeedsRect;
