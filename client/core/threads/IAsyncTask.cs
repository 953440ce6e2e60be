namespace Veltra;

public enum AsyncState { Before, Doing, After, Done }

/// <summary>Work in three phases. Each returns the phase that follows, which must not be the same one.</summary>
public interface IAsyncTask
{
    /// <summary>On the caller's thread.</summary>
    AsyncState BeforeAsyncTask();

    /// <summary>On a thread of the pool.</summary>
    AsyncState DoAsyncTask();

    /// <summary>On the main thread, when it follows the work.</summary>
    AsyncState AfterAsyncTask();
}
