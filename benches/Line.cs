using System.Collections.Generic;

namespace Bench;

/// <summary>The line that is printed for a measure.</summary>
public static class Line
{
    public static string Of(MeasureAttribute measure, Subject subject, Subject? peer)
    {
        double ratio = subject.Time / (peer?.Time ?? double.NaN);
        double bytes = measure.NoMoreBytes ? peer!.Bytes : measure.TargetBytes;
        var targets = new List<string>();
        if (!double.IsNaN(measure.Target))
            targets.Add($"{measure.Target} x");
        if (!double.IsNaN(bytes))
            targets.Add(Bytes(bytes));
        // A figure that could not be taken compares as false with everything, so it is reported as over.
        bool met = !double.IsNaN(subject.Time)
            && (double.IsNaN(measure.Target) || ratio <= measure.Target)
            && (double.IsNaN(bytes) || subject.Bytes <= bytes);
        return $"{measure.Name,-60} {Time(subject.Time),10} {Bytes(subject.Bytes),10} {(peer == null ? "" : $"{ratio:0.00} x"),8}"
            + $"  target {(targets.Count == 0 ? "-" : string.Join(", ", targets)),-14} {Verdict(met)}";
    }

    /// <summary>Ends the lines of reports that have a target.</summary>
    public static string Verdict(bool isMet) => isMet ? "ok" : "over";

    static string Time(double nanoseconds) => nanoseconds switch
    {
        < 1e3 => $"{nanoseconds:0.0} ns",
        < 1e6 => $"{nanoseconds / 1e3:0.0} µs",
        _ => $"{nanoseconds / 1e6:0.0} ms",
    };

    static string Bytes(double bytes) => bytes < 1e4 ? $"{bytes:0.##} B" : $"{bytes / 1e3:0.0} kB";
}
