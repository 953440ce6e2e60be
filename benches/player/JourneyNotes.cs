namespace Bench.player;

/// <summary>What <see cref="JourneyWatch"/> writes down. Memory is the process's resident set, in units of 2^20 bytes.</summary>
/// <param name="Menus">At the menu: before the first journey, and after each.</param>
/// <param name="Battle">In the first battle on the road, at most.</param>
/// <param name="Frames">The longest frames outside the loads.</param>
public sealed record JourneyNotes(double[] Menus, double Battle, LongFrame[] Frames);

/// <summary>A frame by the time for which the main thread worked: waiting for a software renderer doesn't count.</summary>
/// <param name="Phase">The phase that took most of it.</param>
public readonly record struct LongFrame(double Milliseconds, string Place, string Phase, int Number);
