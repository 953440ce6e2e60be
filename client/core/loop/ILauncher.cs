using System;

namespace Veltra.Framework;

/// <summary>A step of the start-up chain.</summary>
public interface ILauncher;

/// <summary>The callbacks of a step. One that gets a trigger blocks the chain until it fires the trigger.</summary>
public interface ILauncher<T> : ILauncher where T : IAsyncOperator
{
    Action<WaitForTrigger>? OnReady { set; }

    /// <summary>Gets the operation that tells the progress of the work, before the work begins.</summary>
    Action<T>? OnStart { set; }

    Action<WaitForTrigger>? OnComplete { set; }

    Action<Exception>? OnException { set; }
}

public interface IFileSystemLauncher : ILauncher<IFileSystemLaunchOperator>;

/// <summary>The step of the older update mechanism. The chain skips it.</summary>
public interface IHotfixLauncher : ILauncher<IHotfixLaunchOperator>;
