/*
 * Indexes the app package and creates the writable folder, then reports completion, all before the
 * coroutine first yields. The polled background copy ends in the same Finish, so both routes
 * complete the operation alike.
 */
using System.Collections;
using Veltra.Framework;

namespace Veltra.Core.FileSystem;

/// <summary>The first step of the start-up chain: opens both layers of the virtual file system, within the frame.</summary>
public sealed partial class FileSystemLauncher : Launcher<IFileSystemLaunchOperator>, IFileSystemLauncher
{
    sealed class FileSystemLaunchOperation : AsyncOperator, IFileSystemLaunchOperator
    {
        public FileSystemStep Step => FileSystemStep.Copying;
    }

    FileSystemLaunchOperation? _FileSystemLaunchOperation;
    WaitForTrigger? _WaitForTrigger;

    protected override IFileSystemLaunchOperator CreateAsyncOperation() => _FileSystemLaunchOperation = new FileSystemLaunchOperation();

    protected override IEnumerator OnExecute()
    {
        InnerPackage.Init();
        OuterPackage.Init();
        // Must exist before Finish runs, which skips a null trigger and would leave the yield
        // below waiting for one never fired.
        _WaitForTrigger = new WaitForTrigger();
        Finish();
        yield return _WaitForTrigger;
    }

    void Finish()
    {
        _FileSystemLaunchOperation?.Progress = 1;
        _FileSystemLaunchOperation?.IsDone = true;
        _WaitForTrigger?.Trigger();
    }
}
