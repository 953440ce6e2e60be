/*
 * Gives listeners a read-only view of a launcher's progress while its work advances.
 */
namespace Veltra.Framework;

/// <summary>The progress of a launcher's work.</summary>
public interface IAsyncOperator
{
    /// <summary>From 0 to 1.</summary>
    float Progress { get; }

    bool IsDone { get; }
}

public enum FileSystemStep { Copying }

public interface IFileSystemLaunchOperator : IAsyncOperator
{
    FileSystemStep Step { get; }
}

/// <summary>
/// The number feeds the progress: Updating at step progress 0.5 gives 0.75.
/// </summary>
public enum HotfixStep { Checking, Updating, Max }

public interface IHotfixLaunchOperator : IAsyncOperator
{
    HotfixStep Step { get; }

    float StepProgress { get; }
}
