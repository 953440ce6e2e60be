using System.Collections;
using Engine;

namespace Nimbo;

public partial class NimboHttpRequester
{
    IEnumerator StartRequest(Attempt attempt)
    {
        var request = attempt.Request;
        try
        {
            if (_isAborted) yield break;
            Log.Line($"StartRequest:{attempt.Shown}");
            request.Timeout = TimeOut;
            yield return request.Send();
            if (_attempt != attempt || _isAborted) yield break;

            if (attempt.HasSucceeded)
            {
                Percent = 1;
                Finish(attempt);
            }
            else if (!TryBackup())
            {
                (ErrorCode, ErrorString) = (-1, request.Error);
                errorCallback?.Invoke(this);
            }
        }
        finally { Settle(attempt); }
    }

    IEnumerator _MonoRequest(Attempt attempt)
    {
        var (request, began) = (attempt.Request, Time.Frame);
        try
        {
            Log.Line($"_MonoRequest:{attempt.Shown}");
            if (!_isAborted) request.Send();
            do
            {
                yield return Wait.FrameEnd;
                if (_attempt != attempt) yield break;
                if (Time.Frame != began) _useTime += Http.Waited;
            }
            while (!request.IsDone && !_isAborted && _useTime <= TimeOut);

            if (attempt.HasSucceeded && !_isAborted) Finish(attempt);
            else
            {
                NoteFailure(attempt);
                _isAborted = false;
                if (!TryBackup()) errorCallback?.Invoke(this);
            }
        }
        finally { Settle(attempt); }
    }

    /// <summary>Only a time-out and a body that breaks off leave a text.</summary>
    void NoteFailure(Attempt attempt)
    {
        var request = attempt.Request;
        var wasReading = request.Status is >= 200 and < 300;
        if (_isAborted) Log.Line($"Exception {(wasReading ? "_ReadCallback" : "GetResponseStream")} in {attempt.Shown} Aborted");
        else if (!request.IsDone) ErrorString = "Timeout";
        else if (wasReading) Log.Line($"Exception read in {ErrorString = request.Error}");
        else Log.Line($"Exception GetResponseStream in {attempt.Shown} {request.Error}");
    }

    bool TryBackup()
    {
        var hasBackup = !string.IsNullOrEmpty(BackupUrl);
        Log.Line($"{(hasBackup ? Http.Shown(BackupUrl!) : "")} {_backupUnused}");
        if (!hasBackup || !_backupUnused) return false;
        _backupUnused = false;
        Boot();
        return true;
    }

    void Finish(Attempt attempt)
    {
        responseText = attempt.Body.Text;
        finishCallback?.Invoke(this);
    }

    /// <summary>Not when another attempt has taken over: the queue must go on waiting for that one.</summary>
    void Settle(Attempt attempt)
    {
        attempt.Request.Dispose();
        if (_attempt == attempt) (_attempt, _isAborted, _isSettled) = (null, false, true);
    }

    /// <summary>One address asked once. It has a body of its own, so that what arrives late can't spoil another's.</summary>
    sealed class Attempt
    {
        public Attempt(string address, bool secureOnly) => (Request, Shown) = (new(address, Body) { SecureOnly = secureOnly }, Http.Shown(address));

        public BufferHandler Body { get; } = new();
        public WebRequest Request { get; }
        public string Shown { get; }
        public bool HasSucceeded => Request is { IsDone: true, IsHttpError: false, IsNetworkError: false };
    }
}
