namespace Engine;

/// <summary>Whose axes a move or a turn follows.</summary>
public enum Space { World, Self }
