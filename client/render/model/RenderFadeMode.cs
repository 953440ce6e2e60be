/*
 * Gates the fade component's frame step: Default advances it; None, the initial value, idles.
 */
namespace KZ;

public enum RenderFadeMode { None, Default }
