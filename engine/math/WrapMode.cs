namespace Engine;

/// <summary>What happens outside a stretch of time: its edge is held, or it is repeated, or run to and fro.</summary>
public enum WrapMode
{
    Hold,
    Loop,
    PingPong,

    // Content also knows the first one by these names.
    Once = Hold,
    Clamp = Hold,
}
