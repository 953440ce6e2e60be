namespace Engine;

/// <summary>Marks a camera that would show lens flares. Nothing draws them.</summary>
public sealed class LensFlareLayer : Behaviour;
