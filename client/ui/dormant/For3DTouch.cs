namespace GameUI;

/// <summary>Not used.</summary>
public sealed class For3DTouch;
