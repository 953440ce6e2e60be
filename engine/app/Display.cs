namespace Engine;

/// <summary>Where a run shows its picture: nowhere, in a window, or in memory on machines and in tests without a screen.</summary>
public enum Display { None, Window, OffScreen }
