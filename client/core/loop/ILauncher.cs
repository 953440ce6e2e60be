using System;

namespace Veltra.Framework;

/// <summary>A step of the start-up chain.</summary>
public interface ILauncher;

/// <summary>The callbacks of a step. One that gets a trigger blocks the chain until it fires the trigger.</summary>
public interface ILauncher<T> : ILauncher where T : IAsyncOperator
{
    Action<WaitForTrigger>? OnReady { set; }

    /// <summary>Gets the operation that reports the progress of the work, before the work begins.</summary>
    Action<T>? OnStart { set; }

    Action<WaitForTrigger>? OnComplete { set; }

    Action<Exception>? OnException { set; }
}

public interface IFileSystemLauncher : ILauncher<IFileSystemLaunchOperator>;

/// <summary>The step of the hot fix. The chain skips it.</summary>
public interface IHotfixLauncher : ILauncher<IHotfixLaunchOperator>
{
    NetType ConfigNetType { get; set; }
    string? ConfigLocalPath { get; set; }
    string? ConfigRemoteURI { get; set; }
    NetType AssetNetType { get; set; }
    string? AssetRemoteURI { get; set; }

    /// <summary>Asks whether to update. Without it the answer is yes.</summary>
    Action<WaitForYesOrNo, int>? OnNeedUpdate { set; }
}
