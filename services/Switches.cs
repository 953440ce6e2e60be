using System;
using System.Collections.Immutable;
using System.Globalization;

namespace Services;

/// <summary>What the local services do differently. With none set they work normally.</summary>
public sealed record Switches
{
    /// <summary>In place of a number of times.</summary>
    public const int Always = int.MaxValue;

    public const string Names =
        "nothing, closed, old-client, a-down, all-down, silent, bad-index[=N], cut=NAME@BYTES, bad-bytes=NAME[*N], no-ranges, "
        + "rate=BYTES, init-fails, init-never, login-fails, login-cancels, pay=ok|fail|cancel|unknown, installed=PACKAGE";

    /// <summary>The index lists only what the app package holds.</summary>
    public bool Nothing { get; init; }

    public bool Closed { get; init; }
    public bool OldClient { get; init; }

    /// <summary>503 under the first of the update service's addresses.</summary>
    public bool ADown { get; init; }

    /// <summary>503 under both.</summary>
    public bool AllDown { get; init; }

    /// <summary>The update service takes requests and never answers them.</summary>
    public bool Silent { get; init; }

    /// <summary>How many times a web page is sent in place of the index.</summary>
    public int BadIndex { get; init; }

    /// <summary>By file: the number of bytes of the body after which the connection is closed, once.</summary>
    public ImmutableDictionary<string, long> Cut { get; init; } = [];

    /// <summary>By file: how many times one byte is changed.</summary>
    public ImmutableDictionary<string, int> BadBytes { get; init; } = [];

    public bool NoRanges { get; init; }

    /// <summary>Bytes a second, for all files together; 0 is no limit.</summary>
    public long Rate { get; init; }

    public bool InitFails { get; init; }
    public bool InitNever { get; init; }
    public bool LoginFails { get; init; }
    public bool LoginCancels { get; init; }
    public PayAnswer Pay { get; init; }

    /// <summary>The store apps that the phone knows.</summary>
    public ImmutableHashSet<string> Installed { get; init; } = [];

    /// <summary>Reads switches with commas between them: "a-down,cut=tables@500". Of two values for one the later is used.</summary>
    /// <exception cref="FormatException">Names the one that is wrong, and why.</exception>
    public static Switches Parse(string list)
    {
        var switches = new Switches();
        foreach (var entry in list.Split(',', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries))
        {
            try { switches = switches.With(entry); }
            catch (FormatException e) { throw new FormatException($"switch \"{entry}\": {e.Message}"); }
        }
        return switches;
    }

    Switches With(string entry) => entry.Split('=', 2) switch
    {
        ["nothing"] => this with { Nothing = true },
        ["closed"] => this with { Closed = true },
        ["old-client"] => this with { OldClient = true },
        ["a-down"] => this with { ADown = true },
        ["all-down"] => this with { AllDown = true },
        ["silent"] => this with { Silent = true },
        ["bad-index"] => this with { BadIndex = Always },
        ["bad-index", var times] => this with { BadIndex = Times(times) },
        ["cut", var value] when value.Split('@') is [not "" and var name, var bytes] =>
            this with { Cut = Cut.SetItem(name, Number(bytes)) },
        ["bad-bytes", var value] when value.Split('*') is [not "" and var name] => this with { BadBytes = BadBytes.SetItem(name, Always) },
        ["bad-bytes", var value] when value.Split('*') is [not "" and var name, var times] =>
            this with { BadBytes = BadBytes.SetItem(name, Times(times)) },
        ["no-ranges"] => this with { NoRanges = true },
        ["rate", var bytes] => this with { Rate = Number(bytes) },
        ["init-fails"] => this with { InitFails = true },
        ["init-never"] => this with { InitNever = true },
        ["login-fails"] => this with { LoginFails = true },
        ["login-cancels"] => this with { LoginCancels = true },
        ["pay", ("ok" or "fail" or "cancel" or "unknown") and var answer] =>
            this with { Pay = Enum.Parse<PayAnswer>(answer, ignoreCase: true) },
        ["installed", not "" and var package] => this with { Installed = Installed.Add(package) },
        _ => throw new FormatException($"expected one of {Names}"),
    };

    static int Times(string text) => (int)Math.Min(Number(text), Always);

    static long Number(string text) => long.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var number)
        ? number
        : throw new FormatException($"expected a whole number, found \"{text}\"");
}

public enum PayAnswer { Ok, Fail, Cancel, Unknown }
