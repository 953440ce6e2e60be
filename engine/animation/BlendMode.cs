namespace Engine;

/// <summary>How a clip acts on what lies beneath. For scripts that name it; the engine itself only blends.</summary>
public enum BlendMode { Blend, Add }
