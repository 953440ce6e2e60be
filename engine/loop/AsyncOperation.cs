using System;

namespace Engine;

/// <summary>Work that ends in a later frame. Routines can yield it.</summary>
public abstract class AsyncOperation
{
    Action? _completed;

    public bool IsDone { get; private set; }

    /// <summary>0 to 1; 1 only when it is done.</summary>
    public virtual float Progress => IsDone ? 1 : 0;

    /// <summary>Raised once, when the result can be used. A listener that is added later is called at once.</summary>
    public event Action Completed
    {
        add
        {
            if (IsDone) value();
            else _completed += value;
        }
        remove => _completed -= value;
    }

    /// <summary>
    /// Finishes the work now, inside this call. A scene load may have to wait for the next frame: see <see cref="IsDone"/>.
    /// </summary>
    public void Complete()
    {
        if (IsDone || PutOff()) return;
        FinishNow();
        MarkDone();
    }

    /// <summary>Does or waits for what is left of the work.</summary>
    protected abstract void FinishNow();

    /// <summary>Returns true when the work can't be finished at this moment; it must then finish by itself as soon as it can.</summary>
    private protected virtual bool PutOff() => false;

    protected void MarkDone()
    {
        if (IsDone) return;
        IsDone = true;
        Listeners.Tell(_completed);
        _completed = null;
    }
}
