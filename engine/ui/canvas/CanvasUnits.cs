namespace Engine.UI;

/// <summary>What the meshes of a canvas depend on: its scale factor and its reference pixels per unit for sprites.</summary>
readonly record struct CanvasUnits(float Pixels, float SpritePixels);
