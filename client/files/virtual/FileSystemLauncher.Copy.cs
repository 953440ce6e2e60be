using System;
using Veltra.Framework;

namespace Veltra.Core.FileSystem;

// Fills the outer package from the app package in the background. Start-up doesn't use this.
public sealed partial class FileSystemLauncher
{
    volatile bool _IsDone;
    volatile Exception? _Exception;

    /// <summary>Runs on a pool thread. No other code may use the file system meanwhile.</summary>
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

    /// <summary>Polls <see cref="_CopyThread"/> in every frame, and reports its outcome on the main thread.</summary>
    internal void _Update()
    {
        if (!_IsDone && _Exception == null) return;
        VeltraCore.Instance.UnRegisterUpdate(_Update);
        if (_Exception != null) ProcessException(_Exception);
        else Finish();
    }
}
