using System;
using Engine;

namespace Veltra.Framework;

/// <summary>Writes a download into the file of its <see cref="DownloadTask"/>. The old file stays until the new one is whole.</summary>
public sealed class WebDownloadCallback : WebManager.DownloadCallback
{
    public bool OnPrepare(long length, object? param)
    {
        if (param is not DownloadTask task) return false;
        try
        {
            task.Open();
            task.MaxSize = length;
            return true;
        }
        catch (Exception e)
        {
            OnError(task, e);
            return false;
        }
    }

    public void OnProcess(byte[] buffer, object? param)
    {
        if (param is not DownloadTask task) return;
        task.AppendBytes(buffer);
        task.DownloadedSize += buffer.Length;
    }

    public void OnComplate(object? param)
    {
        // A task that is done already has failed to write.
        if (param is not DownloadTask { IsDone: false } task) return;
        task.Finish();
        task.IsError = false;
        task.IsDone = true;
    }

    public void OnError(object? param, Exception e)
    {
        if (param is not DownloadTask task) return;
        Log.Error("Download Error:" + e);
        OnCancel(task);
        task.IsError = true;
    }

    public void OnCancel(object? param)
    {
        if (param is not DownloadTask task) return;
        task.Discard();
        task.Request?.Cancle();
    }
}
