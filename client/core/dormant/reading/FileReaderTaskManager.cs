using System;
using System.Collections.Generic;

namespace Veltra.Framework;

/// <summary>Reads whole files in the background. The results arrive on the main thread while an <see cref="AppRoot"/> exists.</summary>
public static class FileReaderTaskManager
{
    public static void BeginLoadFile(List<FileReadRequest>? requests, Action<List<FileReadResult>>? callback) =>
        AsyncManager.Instance.ExecuteAsyncTask(new FileReaderAsyncTask(requests, callback));

    public static void BeginLoadFile(FileReadRequest request, Action<FileReadResult>? callback) =>
        BeginLoadFile([request], callback is null ? null : results => callback(results[0]));
}
