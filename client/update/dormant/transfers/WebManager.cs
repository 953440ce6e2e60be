using System;
using System.Collections.Generic;
using System.IO;
using System.Threading;
using System.Threading.Tasks;
using Engine;
using FluentFTP;
using FluentFTP.Exceptions;
using KZ;

namespace Veltra.Framework;

using AsyncTask = System.Threading.Tasks.Task;

/// <summary>Downloads over FTP or HTTP whose bytes go to a callback as they arrive. All callbacks run on pool threads.</summary>
public sealed partial class WebManager : Singleton<WebManager>
{
    readonly Lock _lock = new();
    List<RequestState> _allRequestState = [];
    string _userName = "";
    string _password = "";

    WebManager() => Game.Ended += End;

    /// <summary>The FTP login of later downloads.</summary>
    public void SetCredentials(string username, string password)
    {
        _userName = username;
        _password = password;
    }

    /// <summary>Does nothing: whole folders can't be fetched.</summary>
    public void BeginDownLoadFolder(string uri) { }

    public void BeginDownload(string uri, DownloadCallback callback, object? param, NetType netType)
    {
        var state = new RequestState(uri, callback, param, netType);
        lock (_lock) _allRequestState.Add(state);
        var (user, password) = (_userName, _password);
        AsyncTask.Run(() => Transfer(state, user, password));
    }

    /// <summary>No callback runs after this.</summary>
    public void StopAllDownload()
    {
        List<RequestState> stopped;
        lock (_lock)
        {
            stopped = _allRequestState;
            _allRequestState = [];
        }
        foreach (var state in stopped) state.Stop();
    }

    /// <summary>Stops the download that was begun with this object.</summary>
    internal void StopDownload(object param)
    {
        RequestState? state;
        lock (_lock) state = _allRequestState.Find(running => ReferenceEquals(running.m_param, param));
        state?.Stop();
    }

    void End()
    {
        Game.Ended -= End;
        StopAllDownload();
    }

    async AsyncTask Transfer(RequestState state, string user, string password)
    {
        try
        {
            // The FTP client blocks, which would use up the pool when several files are fetched.
            var length = state.m_netType == NetType.FTP
                ? await AsyncTask.Factory.StartNew(() => OpenFtp(state, user, password), TaskCreationOptions.LongRunning)
                : await OpenHttp(state);
            var accepted = false;
            state.Call(callback => accepted = callback.OnPrepare(length, state.m_param));
            if (!accepted) return;

            long received = 0;
            await StreamingGet.Read(state.m_streamResponse!, state.m_bufferRead, state.m_stop, bytes =>
            {
                received += bytes.Length;
                state.Call(callback => callback.OnProcess(bytes, state.m_param));
            });
            if (length >= 0 && received != length) throw new EndOfStreamException($"{received} of {length} bytes came");
            if (length < 0 && state.m_response is FtpClient ftp)
                await AsyncTask.Factory.StartNew(() => RequireWhole(ftp, state.m_streamResponse!), TaskCreationOptions.LongRunning);
            state.Call(callback => callback.OnComplate(state.m_param));
        }
        catch (Exception e)
        {
            // A timeout shows as a cancellation; after a real one no callback runs any more.
            var failure = e is OperationCanceledException ? new TimeoutException("The server was silent for too long", e) : e;
            state.Call(callback => callback.OnError(state.m_param, failure));
        }
        finally
        {
            state.Stop();
            lock (_lock) _allRequestState.Remove(state);
            state.Close();
        }
    }

    /// <summary>Returns the length of the file, or -1 when the server doesn't report it.</summary>
    static long OpenFtp(RequestState state, string user, string password)
    {
        var (host, path) = FtpRequest.Split(state.m_remotePath);
        var client = Ftp.Connect(host, user, password, Deployment.Current.AllowPlainFtp);
        state.m_response = client;
        var length = client.GetFileSize(path);
        state.m_streamResponse = client.OpenRead(path, FtpDataType.Binary, 0, checkIfFileExists: false);
        return length;
    }

    /// <summary>Reads the server's last reply, which says whether it has sent the whole file. Throws if it hasn't.</summary>
    static void RequireWhole(FtpClient client, Stream data)
    {
        data.Close();
        var reply = client.GetReply();
        if (!reply.Success) throw new FtpCommandException(reply);
    }

    // What is fetched here can be code, so plain HTTP needs the setting for it.
    static async Task<long> OpenHttp(RequestState state)
    {
        var response = await StreamingGet.Open(state.m_remotePath, state.m_stop, secureOnly: true);
        state.m_response = response;
        state.m_streamResponse = await response.Content.ReadAsStreamAsync();
        return response.Content.Headers.ContentLength ?? -1;
    }
}
