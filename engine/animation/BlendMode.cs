namespace Engine;

/// <summary>How a clip acts on the layers beneath. Exists for scripts that name it; the engine itself only blends.</summary>
public enum BlendMode { Blend, Add }
