namespace Bench.player;

/// <summary>A frame of the running program.</summary>
/// <param name="Milliseconds">For all of it, complete picture included.</param>
/// <param name="Steps">Milliseconds for what comes before the cameras: steps, routines, animation and layout.</param>
public readonly record struct PlayedFrame(string Place, double Milliseconds, double Steps, long Bytes);
