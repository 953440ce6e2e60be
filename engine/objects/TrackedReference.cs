namespace Engine;

/// <summary>A plain object that stands for a part of an <see cref="EngineObject"/> and is valid only while that exists.</summary>
public abstract class TrackedReference
{
    public abstract bool IsValid { get; }
}
