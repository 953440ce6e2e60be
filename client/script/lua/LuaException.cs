using System;

namespace Scripting;

/// <summary>An error of a script. An exception of the host that went through the script is the inner one.</summary>
public sealed class LuaException : Exception
{
    const string TracebackHead = "\nstack traceback:";

    /// <param name="message">The error's text, with or without a traceback behind it.</param>
    public LuaException(string message, Exception? inner = null) : base(message, inner)
    {
        var at = message.IndexOf(TracebackHead, StringComparison.Ordinal);
        (Text, Traceback) = at < 0 ? (message, "") : (message[..at], message[(at + 1)..]);
    }

    public string Text { get; }

    /// <summary>The script's calls at the moment of the error; empty when no script was running.</summary>
    public string Traceback { get; }
}
