/*
 * Turns a dry sample into its echo alone, through eight parallel delay lines with dulled feedback
 * and then four in series that smear the sum. Call Next once per frame, in order, as the lines
 * keep their state.
 */
using System;
using System.Linq;

namespace Sounding;

/// <summary>One side of a room: echoes that come back again and again, ever duller.</summary>
sealed class Room(float length, float dullness, int spread)
{
    static readonly int[] s_walls = [1214, 1293, 1390, 1476, 1548, 1623, 1695, 1760];
    static readonly int[] s_corners = [605, 480, 371, 245];

    readonly float[][] _walls = [.. s_walls.Select(frames => new float[frames + spread])];
    readonly float[][] _corners = [.. s_corners.Select(frames => new float[frames + spread])];
    readonly float[] _dull = new float[s_walls.Length];
    int _frame;

    public float Next(float sound)
    {
        var sum = 0f;
        for (var i = 0; i < _walls.Length; i++)
        {
            ref var echo = ref _walls[i][_frame % _walls[i].Length];
            sum += echo;
            _dull[i] += (echo - _dull[i]) * (1 - dullness);
            // Feedback must stay below 1 to die away: at 0.9, about 35% is left after ten rounds.
            echo = sound * 0.03f + _dull[i] * length;
        }
        foreach (var corner in _corners)
        {
            ref var held = ref corner[_frame % corner.Length];
            var next = sum + held * 0.5f;
            (held, sum) = (next, held - next * 0.5f);
        }
        _frame++;
        return sum;
    }
}
