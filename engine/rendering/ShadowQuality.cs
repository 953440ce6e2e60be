namespace Engine;

/// <summary>Which shadows there are.</summary>
public enum ShadowQuality { None, Hard, All }
