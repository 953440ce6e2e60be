using System;
using System.Collections.Generic;

namespace Veltra.Framework;

/// <summary>Reads files on a pool thread and hands all results over on the main thread.</summary>
public sealed class FileReaderAsyncTask : IAsyncTask
{
    readonly List<FileReadResult> _resultList = [];
    readonly Action<List<FileReadResult>>? _callback;

    public FileReaderAsyncTask(List<FileReadRequest>? requests, Action<List<FileReadResult>>? callback)
    {
        if (callback is null)
        {
            Develop.LogError("callback can't be null when read file");
            return;
        }
        if (requests is not { Count: > 0 })
        {
            Develop.LogError("request can't be null & empty when read file");
            return;
        }
        _callback = callback;
        foreach (var request in requests) _resultList.Add(new() { m_Request = request });
    }

    public AsyncState BeforeAsyncTask() => AsyncState.Doing;

    public AsyncState DoAsyncTask()
    {
        foreach (var result in _resultList) Read(result.m_Request!, result);
        return AsyncState.After;
    }

    public AsyncState AfterAsyncTask()
    {
        _callback?.Invoke(_resultList);
        return AsyncState.Done;
    }

    static void Read(FileReadRequest request, FileReadResult result)
    {
        result.m_Error = null;
        try
        {
            if (request.m_ReadType == FileReadRequest.FileType.Byte) result.m_byteContent = FileUtil.LoadFileBytes(request.m_strPath);
            if (request.m_ReadType == FileReadRequest.FileType.String) result.m_strContent = FileUtil.LoadFileText(request.m_strPath);
        }
        catch (Exception e)
        {
            result.m_Error = e;
            Develop.LogError("error on load file " + request.m_strPath);
            Develop.LogException(e);
        }
    }
}
