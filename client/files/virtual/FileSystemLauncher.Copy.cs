using System;
using Veltra.Framework;

namespace Veltra.Core.FileSystem;

// A way to fill the outer package from the app package in the background. Start-up doesn't take it.
public sealed partial class FileSystemLauncher
{
    volatile bool _IsDone;
    volatile Exception? _Exception;

    /// <summary>The work of a pool thread. Nobody else may use the file system meanwhile.</summary>
    internal void _CopyThread(object? state)
    {
        try
        {
            OuterPackage.Clear();
            var paths = OtherFileList.Deserialize().m_ListFileName;
            for (int copied = 0; copied < paths.Count;)
            {
                OuterPackage.CopyFromInternal(paths[copied++]);
                _FileSystemLaunchOperation?.Progress = (float)copied / paths.Count;
            }
            _IsDone = true;
        }
        catch (Exception e)
        {
            _Exception = e;
        }
    }

    /// <summary>The frame action that waits for <see cref="_CopyThread"/> and brings its outcome to the main thread.</summary>
    internal void _Update()
    {
        if (!_IsDone && _Exception == null) return;
        VeltraCore.Instance.UnRegisterUpdate(_Update);
        if (_Exception != null) ProcessException(_Exception);
        else Finish();
    }
}
