using System;
using System.IO;

namespace Engine;

/// <summary>The values of many members at common times, with straight lines between them. Clips of models come in this form.</summary>
public sealed class ClipFrames
{
    /// <summary>Each later than the one before.</summary>
    public float[] times = [];

    public FrameMember[] members = [];

    /// <summary>Those for the first time in the order of the members, then those for the next time, and so on.</summary>
    public float[] values = [];

    /// <summary>Numbers for each time, and where among them those of a member begin.</summary>
    internal int RowWidth { get; private set; }
    internal int[] Offsets { get; private set; } = [];

    internal void Prepare()
    {
        Offsets = new int[members.Length];
        RowWidth = 0;
        for (var i = 0; i < members.Length; i++)
        {
            if (members[i].width is < 1 or > 4) throw new InvalidDataException($"{members[i].path}: {members[i].member}: expected a width of 1 to 4, found {members[i].width}");
            Offsets[i] = RowWidth;
            RowWidth += members[i].width;
        }
        for (var i = 0; i < times.Length; i++)
            if (!float.IsFinite(times[i]) || i > 0 && times[i] <= times[i - 1]) throw new InvalidDataException($"expected times that rise, found {times[i]} as number {i}");
        var count = (long)times.Length * RowWidth;
        if (times.Length == 0 || values.Length < count) throw new InvalidDataException($"expected {count} values for {times.Length} times, found {values.Length}");
        // Values are read four numbers at a time, the last ones too.
        if (values.Length < count + 3) Array.Resize(ref values, (int)count + 3);
    }

    /// <summary>Where the values for the last time up to this one and for the next one begin, and how far it is from one to the other.</summary>
    internal (int From, int To, float Share) RowsAt(float time)
    {
        var row = Array.BinarySearch(times, time);
        if (row < 0) row = Math.Max(~row - 1, 0);
        if (row == times.Length - 1) return (row * RowWidth, row * RowWidth, 0);
        return (row * RowWidth, (row + 1) * RowWidth, Maths.Clamp01((time - times[row]) / (times[row + 1] - times[row])));
    }
}
