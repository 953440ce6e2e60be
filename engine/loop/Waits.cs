namespace Engine;

/// <summary>Yielded by a routine: go on when this much game time has passed.</summary>
public sealed class Seconds(float value)
{
    /// <summary>Read at the moment of the yield, so one object can serve all waits of a routine.</summary>
    public float Value { get; set; } = value;
}

/// <summary>Yielded by a routine: go on at a later place of the frame.</summary>
public sealed class Wait
{
    Wait() { }

    /// <summary>After the physics of the next fixed step.</summary>
    public static readonly Wait Physics = new();

    /// <summary>When the picture is complete and can be read.</summary>
    public static readonly Wait FrameEnd = new();
}

/// <summary>Yielded by a routine: asked at once, then once a frame, until it lets the routine go on.</summary>
public abstract class CustomWait
{
    public abstract bool KeepWaiting { get; }
}
