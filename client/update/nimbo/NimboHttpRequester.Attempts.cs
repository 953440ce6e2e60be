/*
 * Runs a request's attempts as coroutines, in one of two styles. Boot stores a new Attempt in
 * _attempt and starts StartRequest or _MonoRequest, which ends in finishCallback, in another Boot
 * for the backup address, in errorCallback, or silently. After each wait the coroutine compares
 * its attempt with _attempt, and stops when a newer one has replaced it. Settle runs from the
 * finally blocks, so isDone turns true only after the callback has returned.
 */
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
                // Set only once no backup is left, because Boot resets the code to 0.
                ErrorCode = -1;
                ErrorString = request.Error;
                errorCallback?.Invoke(this);
            }
        }
        finally { Settle(attempt); }
    }

    IEnumerator _MonoRequest(Attempt attempt)
    {
        var request = attempt.Request;
        var began = Time.Frame;
        try
        {
            Log.Line($"_MonoRequest:{attempt.Shown}");
            if (!_isAborted) request.Send();
            do
            {
                yield return Wait.FrameEnd;
                if (_attempt != attempt) yield break;
                // The wait that ends in the starting frame isn't counted.
                if (Time.Frame != began) _useTime += Http.Waited;
            }
            while (!request.IsDone && !_isAborted && _useTime <= TimeOut);

            // Completion wins over the timeout: with TimeOut 30, a request found done at 30.1
            // seconds still succeeds.
            if (attempt.HasSucceeded && !_isAborted) Finish(attempt);
            else
            {
                NoteFailure(attempt);
                // Cleared after NoteFailure has read it, and before TryBackup, because Boot
                // doesn't reset it and the backup attempt would not be sent.
                _isAborted = false;
                if (!TryBackup()) errorCallback?.Invoke(this);
            }
        }
        finally { Settle(attempt); }
    }

    /// <summary>Logs the failure. Only a timeout and a truncated body set <see cref="ErrorString"/>.</summary>
    void NoteFailure(Attempt attempt)
    {
        var request = attempt.Request;
        // A 2xx status means that the answer had begun, so the failure lies in the body.
        var wasReading = request.Status is >= 200 and < 300;
        if (_isAborted) Log.Line($"Exception {(wasReading ? "_ReadCallback" : "GetResponseStream")} in {attempt.Shown} Aborted");
        else if (!request.IsDone) ErrorString = "Timeout";
        else if (wasReading)
        {
            ErrorString = request.Error;
            Log.Line($"Exception read in {ErrorString}");
        }
        else Log.Line($"Exception GetResponseStream in {attempt.Shown} {request.Error}");
    }

    bool TryBackup()
    {
        var hasBackup = !string.IsNullOrEmpty(BackupUrl);
        Log.Line($"{(hasBackup ? Http.Shown(BackupUrl!) : "")} {_backupUnused}");
        if (!hasBackup || !_backupUnused) return false;
        // Cleared before Boot, which then picks BackupUrl. A second failure finds it false and
        // ends the request.
        _backupUnused = false;
        Boot();
        return true;
    }

    void Finish(Attempt attempt)
    {
        responseText = attempt.Body.Text;
        finishCallback?.Invoke(this);
    }

    /// <summary>Marks the request as done, unless a newer attempt has replaced this one: the queue must then wait for that.</summary>
    void Settle(Attempt attempt)
    {
        attempt.Request.Dispose();
        if (_attempt != attempt) return;
        _attempt = null;
        _isAborted = false;
        _isSettled = true;
    }

    /// <summary>One request to one address. It has its own buffer, so that late data can't corrupt another attempt's body.</summary>
    sealed class Attempt
    {
        public Attempt(string address, bool secureOnly)
        {
            // Body already exists here, because property initializers run before the constructor's
            // body.
            Request = new(address, Body) { SecureOnly = secureOnly };
            Shown = Http.Shown(address);
        }

        public BufferHandler Body { get; } = new();
        public WebRequest Request { get; }
        public string Shown { get; }
        public bool HasSucceeded => Request is { IsDone: true, IsHttpError: false, IsNetworkError: false };
    }
}
