namespace Engine.UI;

/// <summary>What the meshes of a canvas depend on: how many pixels a unit has, and how many pixels of a usual sprite.</summary>
readonly record struct CanvasUnits(float Pixels, float SpritePixels);
