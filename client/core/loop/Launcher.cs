using System;
using System.Collections;
using System.Runtime.ExceptionServices;

namespace Veltra.Framework;

/// <summary>A step of the start-up chain, as the chain sees it.</summary>
public abstract class Launcher : ILauncher
{
    public abstract IEnumerator Execute();
}

/// <summary>A step that works between a ready and a complete handshake. A handshake without a listener doesn't wait.</summary>
public abstract class Launcher<T> : Launcher, ILauncher<T> where T : IAsyncOperator
{
    /// <summary>Set before the work begins. If the work clears it, the step ends without the complete handshake.</summary>
    public bool IsComplete { get; set; }

    public Action<WaitForTrigger>? OnReady { private get; set; }
    public Action<T>? OnStart { private get; set; }
    public Action<WaitForTrigger>? OnComplete { private get; set; }
    public Action<Exception>? OnException { private get; set; }

    public override IEnumerator Execute()
    {
        yield return HandShake(OnReady);
        OnStart?.Invoke(CreateAsyncOperation());
        IsComplete = true;
        yield return VeltraCore.Instance.Run(OnExecute());
        if (IsComplete) yield return HandShake(OnComplete);
    }

    protected abstract IEnumerator OnExecute();

    /// <summary>Called only when <see cref="OnStart"/> is set.</summary>
    protected abstract T CreateAsyncOperation();

    /// <summary>Passes the exception to <see cref="OnException"/>, or rethrows it when that isn't set.</summary>
    public void ProcessException(Exception exception)
    {
        if (OnException == null) ExceptionDispatchInfo.Throw(exception);
        OnException(exception);
    }

    static WaitForTrigger HandShake(Action<WaitForTrigger>? listener)
    {
        var trigger = new WaitForTrigger();
        if (listener != null) listener(trigger);
        else trigger.Trigger();
        return trigger;
    }
}
