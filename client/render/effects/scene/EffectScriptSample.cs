using Engine;

/// <summary>An empty component to begin a new particle script from.</summary>
public sealed class EffectScriptSample : ScriptComponent;
