using System;

namespace Scripting;

/// <summary>An error of a script. If a host exception caused it, that is the inner exception.</summary>
public sealed class LuaException : Exception
{
    const string TracebackHead = "\nstack traceback:";

    /// <param name="message">The error's text, optionally followed by a traceback.</param>
    public LuaException(string message, Exception? inner = null) : base(message, inner)
    {
        var at = message.IndexOf(TracebackHead, StringComparison.Ordinal);
        Text = at < 0 ? message : message[..at];
        Traceback = at < 0 ? "" : message[(at + 1)..];
    }

    public string Text { get; }

    /// <summary>The script's call stack at the moment of the error; empty when no script was running.</summary>
    public string Traceback { get; }
}
