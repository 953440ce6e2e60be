using System;
using System.Diagnostics;
using System.IO;
using System.Text.RegularExpressions;

namespace Engine;

/// <summary>
/// The program's log: each call writes one line to the console, from any thread. To get the lines elsewhere too, listen to
/// <see cref="Received"/>.
/// </summary>
public static partial class Log
{
    static readonly object s_console = new();

    [ThreadStatic]
    static bool s_telling;

    /// <summary>False silences everything, exceptions included.</summary>
    public static bool Enabled { get; set; } = true;

    /// <summary>Kinds up to this number pass; exceptions always do.</summary>
    public static LogKind Filter { get; set; } = LogKind.Log;

    /// <summary>
    /// Text, stack and kind of each line that passes, raised on the thread that logs.
    /// What a listener logs itself goes to the console alone.
    /// </summary>
    public static event Action<string, string, LogKind>? Received;

    public static void Line(string? text) => Write(LogKind.Log, text);

    public static void Warning(string? text) => Write(LogKind.Warning, text);

    public static void Error(string? text) => Write(LogKind.Error, text);

    public static void Line(ref LogText<LogText.Line> text) => Write(LogKind.Log, ref text);

    public static void Warning(ref LogText<LogText.Warning> text) => Write(LogKind.Warning, ref text);

    public static void Error(ref LogText<LogText.Error> text) => Write(LogKind.Error, ref text);

    public static void LineFormat(string format, params object?[]? args) => WriteFormat(LogKind.Log, format, args);

    public static void WarningFormat(string format, params object?[]? args) => WriteFormat(LogKind.Warning, format, args);

    public static void ErrorFormat(string format, params object?[]? args) => WriteFormat(LogKind.Error, format, args);

    /// <summary>Logs a caught exception; <paramref name="where"/> names the object or file it came from.</summary>
    public static void Exception(Exception exception, string? where = null)
    {
        if (!Passes(LogKind.Exception))
            return;
        string whole = exception.ToString();
        string head = $"{exception.GetType()}: {exception.Message}";
        string stack = whole.StartsWith(head, StringComparison.Ordinal) ? whole[head.Length..].Trim('\r', '\n') : whole;
        string text = string.IsNullOrEmpty(where) ? head : $"{where}: {head}";
        WriteConsole(LogKind.Exception, text, stack);
        Tell(text, stack, LogKind.Exception);
    }

    /// <summary>Logs the text unless the condition holds. Returns the condition; the caller decides how to go on.</summary>
    public static bool Assert(bool condition, string? text)
    {
        if (!condition)
            Write(LogKind.Assert, text);
        return condition;
    }

    /// <summary>Asks an editor to pause. A running program has none, so nothing happens.</summary>
    public static void Break()
    {
    }

    /// <summary>Like <c>string.Format</c>, but an invalid format, such as one with a stray brace, is returned unchanged.</summary>
    public static string Format(string format, params ReadOnlySpan<object?> args)
    {
        try
        {
            return string.Format(format, args);
        }
        catch (Exception e) when (e is FormatException or ArgumentNullException)
        {
            return format;
        }
    }

    /// <summary>Removes the rich-text tags, as for the console.</summary>
    public static string WithoutMarkup(string text) => Markup().Replace(text, "");

    internal static void Reset()
    {
        Enabled = true;
        Filter = LogKind.Log;
        Received = null;
    }

    /// <summary>Whether a line of this kind would be written. Check it before building a costly text.</summary>
    public static bool Passes(LogKind kind) => Enabled && (kind <= Filter || kind == LogKind.Exception);

    static void Write<T>(LogKind kind, ref LogText<T> text) where T : struct, LogText.IKind
    {
        if (text.Passes)
            Write(kind, text.Take());
    }

    static void WriteFormat(LogKind kind, string format, object?[]? args)
    {
        if (Passes(kind))
            Write(kind, Format(format, args ?? [null]));
    }

    static void Write(LogKind kind, string? text)
    {
        if (!Passes(kind))
            return;
        text ??= "";
        WriteConsole(kind, text, "");
        if (Received != null && !s_telling)
            Tell(text, CallerStack(), kind);
    }

    static void Tell(string text, string stack, LogKind kind)
    {
        if (s_telling)
            return;
        s_telling = true;
        try
        {
            foreach (var listener in Delegate.EnumerateInvocationList(Received))
            {
                try
                {
                    listener(text, stack, kind);
                }
                catch (Exception e)
                {
                    WriteConsole(LogKind.Exception, "A listener of the log failed", e.ToString());
                }
            }
        }
        finally
        {
            s_telling = false;
        }
    }

    static string CallerStack()
    {
        var frames = new StackTrace(true).GetFrames();
        int first = Array.FindIndex(frames, frame => frame.GetMethod()?.DeclaringType != typeof(Log));
        return first < 0 ? "" : new StackTrace(frames[first..]).ToString();
    }

    static void WriteConsole(LogKind kind, string text, string stack)
    {
        string line = WithoutMarkup(text);
        if (stack != "")
            line += Environment.NewLine + stack;
        try
        {
            // One lock for both streams: they usually end in the same terminal.
            lock (s_console)
                (kind == LogKind.Log ? Console.Out : Console.Error).WriteLine(line);
        }
        catch (IOException)
        {
            // A full disk behind a redirected console must not stop the game.
        }
    }

    /// <summary>Matches only the rich-text tags: script tracebacks and generic type names use angle brackets too.</summary>
    [GeneratedRegex("</?(b|i|size|color)(=[^<>\n]*)?>", RegexOptions.IgnoreCase)]
    private static partial Regex Markup();
}
