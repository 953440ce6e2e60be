using System;
using System.Buffers;
using System.Collections.Generic;
using System.Diagnostics;
using System.Net.Http;
using System.Net.Security;

namespace Engine;

public sealed partial class WebRequest
{
    /// <summary>The time that a frame may spend on delivering received data, for all requests together.</summary>
    static readonly TimeSpan s_share = TimeSpan.FromMilliseconds(4);

    static readonly List<WebRequest> s_running = [];
    static int s_turn;

    float _age, _silence;
    int _heard;

    static WebRequest() => Game.Ended += static () =>
    {
        foreach (var request in s_running) request._transfer?.Stop();
        s_running.Clear();
    };

    internal static bool AnyRunning => s_running.Count > 0;

    [FramePart(Phase.Input, -40)]
    static void Deliver()
    {
        if (s_running.Count == 0) return;
        var began = Stopwatch.GetTimestamp();
        var count = s_running.Count;
        for (var idle = 0; idle < count && Stopwatch.GetElapsedTime(began) < s_share;)
        {
            s_turn = (s_turn + 1) % count;
            idle = s_running[s_turn].Advance() ? 0 : idle + 1;
        }
        for (var i = 0; i < count; i++) s_running[i].CountTime();
        s_running.RemoveAll(static r => r.IsDone);
    }

    /// <summary>
    /// Checks the timeouts. Runs after the delivery, so that a long frame doesn't fail a request whose data has been waiting.
    /// </summary>
    void CountTime()
    {
        if (IsDone) return;
        _age += Http.Waited;
        _silence = _heard == Time.Frame ? 0 : _silence + Http.Waited;
        var isLate = Timeout > 0 && _age > Timeout;
        var isSilent = SilenceTimeout > 0 && _silence > SilenceTimeout;
        if (!isLate && !isSilent) return;
        // Data may be waiting that the frame's delivery had no time for.
        if (Advance()) return;
        End(isLate ? $"No whole answer within {Timeout} s" : $"Not a byte for {SilenceTimeout} s");
    }

    /// <summary>Handles the headers or one piece of the body. False when nothing has arrived.</summary>
    bool Advance()
    {
        if (IsDone) return false;
        try
        {
            if (_aborted || _refusal is not null) End(_refusal);
            else if (!(_answer is null ? TakeHead() : TakeBody())) return false;
        }
        catch (Exception e)
        {
            End(e.Message, e);
        }
        _heard = Time.Frame;
        return true;
    }

    bool TakeHead()
    {
        if (!_transfer!.Head.IsCompleted) return false;
        if (_transfer.Head.IsCompletedSuccessfully) BeginBody(_transfer.Head.Result);
        else
        {
            var fault = _transfer.Head.Exception!.InnerException!;
            IsUntrusted = fault is HttpRequestException { HttpRequestError: HttpRequestError.SecureConnectionError };
            End(Reason(fault));
        }
        return true;
    }

    void BeginBody(HttpResponseMessage answer)
    {
        _answer = answer;
        Status = (int)answer.StatusCode;
        _length = answer.Content.Headers.ContentLength;
        if (Status is >= 300 and < 400) End($"Sent on in vain: {StatusLine}");
        // Only a handler that keeps text gets the body of an HTTP error.
        else if (Status >= 400 && handler is not BufferHandler or TextureHandler) End(StatusLine);
        else if (handler?.ReceiveHead(this) == false) Refuse();
        else if (!_aborted && _length is { } length) handler?.ReceiveContentLength(length);
    }

    bool TakeBody()
    {
        if (!_transfer!.Body.TryRead(out var read)) return false;
        if (read.Buffer.IsEmpty) EndBody();
        else Receive(read.Buffer);
        return true;
    }

    void Receive(ReadOnlySequence<byte> waiting)
    {
        var buffer = handler?.Buffer;
        var piece = waiting.Slice(0, Math.Min(waiting.Length, buffer?.Length ?? waiting.Length));
        if (buffer is not null) piece.CopyTo(buffer);
        var count = (int)piece.Length;
        _transfer!.Body.AdvanceTo(piece.End);
        ReceivedBytes += count;
        if (buffer is not null && !handler!.ReceiveData(buffer, count)) Refuse();
    }

    void EndBody()
    {
        if (_transfer!.Fault is { } fault) End(Reason(fault));
        else
        {
            handler?.CompleteContent();
            End(null);
        }
    }

    string StatusLine => $"HTTP {Status} {_answer!.ReasonPhrase}";

    void Refuse() => End($"Refused by {handler!.GetType().Name} after {ReceivedBytes} bytes");

    /// <summary>The innermost exception's message, which says most about the cause.</summary>
    static string Reason(Exception fault)
    {
        var text = fault.GetBaseException().Message;
        // For a refused certificate the runtime only names the callback that refused it.
        return text.Contains(nameof(RemoteCertificateValidationCallback)) ? "The server's certificate is not trusted" : text;
    }

    /// <param name="fault">Null when the whole response has arrived.</param>
    /// <param name="thrown">An exception that the handler has thrown.</param>
    void End(string? fault, Exception? thrown = null)
    {
        if (IsDone) return;
        _transfer?.Stop();
        IsAborted = _aborted;
        if (IsAborted) fault = "Aborted";
        IsHttpError = Status >= 400 && !IsAborted;
        IsNetworkError = fault is not null && !IsHttpError;
        Error = (IsHttpError ? StatusLine : fault) ?? "";
        IsDone = true;
        if (thrown is not null) Log.Exception(thrown, Http.Shown(address));
        else if (IsHttpError || IsNetworkError && !IsAborted) Log.Warning($"{Http.Shown(address)}: {Error}");
        _sending!.End();
    }
}
