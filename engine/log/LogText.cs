using System;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>The handler of an interpolated log line. It formats nothing when the filter drops the line.</summary>
[InterpolatedStringHandler]
public ref struct LogText<T> where T : struct, LogText.IKind
{
    DefaultInterpolatedStringHandler _text;

    public LogText(int literalLength, int formattedCount, out bool passes)
    {
        Passes = passes = Log.Passes(T.Kind);
        if (passes)
            _text = new DefaultInterpolatedStringHandler(literalLength, formattedCount);
    }

    internal bool Passes { get; }

    public void AppendLiteral(string value) => _text.AppendLiteral(value);

    public void AppendFormatted(string? value) => _text.AppendFormatted(value);

    public void AppendFormatted(ReadOnlySpan<char> value) => _text.AppendFormatted(value);

    public void AppendFormatted<TValue>(TValue value) => _text.AppendFormatted(value);

    public void AppendFormatted<TValue>(TValue value, string? format) => _text.AppendFormatted(value, format);

    public void AppendFormatted<TValue>(TValue value, int alignment, string? format = null) =>
        _text.AppendFormatted(value, alignment, format);

    internal string Take() => _text.ToStringAndClear();
}

/// <summary>Type arguments that tell <see cref="LogText{T}"/> its log kind: a handler can't see which method it is passed to.</summary>
public static class LogText
{
    public interface IKind
    {
        static abstract LogKind Kind { get; }
    }

    public readonly struct Line : IKind
    {
        public static LogKind Kind => LogKind.Log;
    }

    public readonly struct Warning : IKind
    {
        public static LogKind Kind => LogKind.Warning;
    }

    public readonly struct Error : IKind
    {
        public static LogKind Kind => LogKind.Error;
    }
}
