namespace Reel.ActionClips;

/// <summary>Whether an operate clip fades nodes: not at all, back to full display, or out.</summary>
public enum FadeMode { None, Reset, Default }
