/*
 * Checks Log by what it writes to the console and what it hands to its listeners. The constructor
 * puts string writers in place of the console's two streams, and Dispose resets Log and puts the
 * streams back, because both are shared by the whole process. The test framework makes a new
 * instance for each test, so the writers and the received list start out empty. Remember is the
 * listener that fills that list, and a test has to subscribe it before it logs.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Threading.Tasks;
using Engine;
using Xunit;

namespace Tests;

public sealed class LogTests : IDisposable
{
    readonly TextWriter _normalOut = Console.Out;
    readonly TextWriter _normalError = Console.Error;
    readonly StringWriter _lines = new();
    readonly StringWriter _faults = new();
    readonly List<(string Text, string Stack, LogKind Kind)> _received = [];

    public LogTests()
    {
        Console.SetOut(_lines);
        Console.SetError(_faults);
    }

    public void Dispose()
    {
        Log.Reset();
        Console.SetOut(_normalOut);
        Console.SetError(_normalError);
    }

    /// <summary>
    /// The expected kinds stand in the order of the calls below. Exceptions pass even the strictest
    /// filter: with Error as the filter, Error and Exception come through, and only turning the log
    /// off silences both.
    /// </summary>
    [Theory]
    [InlineData(LogKind.Error, true, "Error Exception")]
    [InlineData(LogKind.Assert, true, "Error Assert Exception")]
    [InlineData(LogKind.Warning, true, "Warning Error Assert Exception")]
    [InlineData(LogKind.Log, true, "Log Warning Error Assert Exception")]
    [InlineData(LogKind.Exception, true, "Log Warning Error Assert Exception")]
    [InlineData(LogKind.Log, false, "")]
    public void FilterLetsKindsUpToItsNumberPass(LogKind filter, bool enabled, string expected)
    {
        Log.Received += Remember;
        Log.Filter = filter;
        Log.Enabled = enabled;
        var thing = new Counted();

        Log.Line($"{thing}");
        Log.Warning("w");
        Log.Error($"{thing}");
        Log.Assert(true, "holds");
        Log.Assert(false, "fails");
        Log.Exception(new InvalidOperationException("x"));

        Assert.Equal(expected, string.Join(' ', _received.Select(r => r.Kind)));
        // Only the Log and Error lines contain the counted object, so it must be formatted once
        // for each of them that passes and not at all for a dropped one. With the Warning filter
        // that makes 1, with Log 2.
        Assert.Equal(expected.Split(' ').Count(kind => kind is "Log" or "Error"), thing.Formatted);
    }

    [Fact]
    public void DroppedLineAllocatesNothing()
    {
        Log.Filter = LogKind.Error;
        long before = 0;
        for (int i = 0; i < 200; i++)
        {
            // The first 100 rounds let one-time allocations happen before the measuring starts.
            if (i == 100)
                before = GC.GetAllocatedBytesForCurrentThread();
            Log.Line($"frame {i} took {i * 0.5f:F1} of {DateTime.MinValue}");
            Log.Warning($"{i,5}");
        }
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    [Fact]
    public void ListenerGetsCallersStackAndConsoleLosesMarkup()
    {
        Log.Received += Remember;
        Log.LineFormat("<color=#107775>{0:F1}</color> 1 < 2 <main.lua:3>", 1.5);
        // The template asks for two values and gets one. It must be written as it stands instead
        // of throwing.
        Log.ErrorFormat("{0} {1}", 1);
        try
        {
            throw new InvalidOperationException("broken");
        }
        catch (InvalidOperationException e)
        {
            Log.Exception(e, "Gate/Door");
        }

        Assert.Equal("1.5 1 < 2 <main.lua:3>" + Environment.NewLine, _lines.ToString());
        Assert.StartsWith("{0} {1}" + Environment.NewLine + "Gate/Door: System.InvalidOperationException: broken", _faults.ToString());
        Assert.Equal("<color=#107775>1.5</color> 1 < 2 <main.lua:3>", _received[0].Text);
        // The stack must begin at the method that called Log, not inside Log itself.
        Assert.All(_received, r => Assert.StartsWith(
            $"at {typeof(LogTests).FullName}.{nameof(ListenerGetsCallersStackAndConsoleLosesMarkup)}", r.Stack.TrimStart()));
    }

    [Fact]
    public void ListenersHarmNeitherTheCallerNorEachOther()
    {
        // Logs from inside a listener. Such a line reaches the console but no listener, otherwise
        // this one would call itself without end.
        Log.Received += (text, _, _) => Log.Line("again " + text);
        Log.Received += (_, _, _) => throw new InvalidOperationException("bad listener");
        Log.Received += Remember;

        Log.Line("one");
        Log.Line("two");

        Assert.Equal(["one", "two"], _received.Select(r => r.Text));
        Assert.Equal(["one", "again one", "two", "again two"], Lines(_lines));
        Assert.Contains("bad listener", _faults.ToString());
    }

    [Fact]
    public void LinesOfManyThreadsStayWhole()
    {
        // The leading number makes each line unique, and the lengths vary from line to line, so
        // torn or mixed lines would not match.
        string[] expected = Enumerable.Range(0, 2000).Select(i => i + new string('x', i % 300)).ToArray();
        Parallel.ForEach(expected, text => Log.Line(text));
        // Threads may finish in any order, so both sides are sorted before they are compared.
        Assert.Equal(expected.Order(StringComparer.Ordinal), Lines(_lines).Order(StringComparer.Ordinal));
    }

    static string[] Lines(StringWriter writer) =>
        writer.ToString().Split(Environment.NewLine, StringSplitOptions.RemoveEmptyEntries);

    void Remember(string text, string stack, LogKind kind) => _received.Add((text, stack, kind));
}

sealed class Counted
{
    public int Formatted { get; private set; }

    /// <summary>
    /// Counts its own calls, which shows whether a log line was really formatted.
    /// </summary>
    public override string ToString() => $"formatted {++Formatted} times";
}
