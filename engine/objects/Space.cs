namespace Engine;

/// <summary>Whose axes a move or a turn goes by.</summary>
public enum Space { World, Self }
