using System;

namespace Veltra.Framework;

/// <summary>Receives the progress of a hot fix. After <see cref="OnPrepare"/> exactly one of the last three methods is called.</summary>
public interface IHotfixCallback
{
    void OnPrepare();

    /// <param name="progress">From 0 to 1.</param>
    void OnProcess(float progress);

    void OnError(Exception exception);
    void OnComplate();
    void OnCancel();
}
