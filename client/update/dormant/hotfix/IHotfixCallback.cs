using System;

namespace Veltra.Framework;

/// <summary>Hears how a hot fix goes. After <see cref="OnPrepare"/> exactly one of the last three calls comes.</summary>
public interface IHotfixCallback
{
    void OnPrepare();

    /// <param name="progress">From 0 to 1.</param>
    void OnProcess(float progress);

    void OnError(Exception exception);
    void OnComplate();
    void OnCancel();
}
