using System;
using System.IO;

namespace Engine;

/// <summary>The values of many members at shared times, interpolated linearly. Clips of models come in this form.</summary>
public sealed class ClipFrames
{
    /// <summary>Strictly increasing.</summary>
    public float[] times = [];

    public FrameMember[] members = [];

    /// <summary>One row for each time; a row holds the values of all members in their order.</summary>
    public float[] values = [];

    /// <summary>The number of floats in a row, and where in a row each member's values begin.</summary>
    internal int RowWidth { get; private set; }
    internal int[] Offsets { get; private set; } = [];

    internal void Prepare()
    {
        Offsets = new int[members.Length];
        RowWidth = 0;
        for (var i = 0; i < members.Length; i++)
        {
            var member = members[i];
            if (member.width is < 1 or > 4)
                throw new InvalidDataException($"{member.path}: {member.member}: expected a width of 1 to 4, found {member.width}");
            Offsets[i] = RowWidth;
            RowWidth += member.width;
        }
        for (var i = 0; i < times.Length; i++)
            if (!float.IsFinite(times[i]) || i > 0 && times[i] <= times[i - 1])
                throw new InvalidDataException($"expected times that rise, found {times[i]} as number {i}");
        var count = (long)times.Length * RowWidth;
        if (times.Length == 0 || values.Length < count)
            throw new InvalidDataException($"expected {count} values for {times.Length} times, found {values.Length}");
        // Pads the array, because values are always read four floats at a time.
        if (values.Length < count + 3) Array.Resize(ref values, (int)count + 3);
    }

    /// <summary>The offsets in <see cref="values"/> of the two rows around a time, and the time's share of the way between them.</summary>
    internal (int From, int To, float Share) RowsAt(float time)
    {
        var row = Array.BinarySearch(times, time);
        if (row < 0) row = Math.Max(~row - 1, 0);
        if (row == times.Length - 1) return (row * RowWidth, row * RowWidth, 0);
        return (row * RowWidth, (row + 1) * RowWidth, Maths.Clamp01((time - times[row]) / (times[row + 1] - times[row])));
    }
}
