using Engine;

namespace Services;

/// <summary>The game's main thread on the Java side. It plays the thread's looper and the handler of its uncaught exceptions too.</summary>
sealed class GameThread(Phone phone)
{
    public GameThread getMainLooper() => this;

    public GameThread getThread() => this;

    public GameThread getUncaughtExceptionHandler() => this;

    /// <summary>Ends the game, as a phone does.</summary>
    public void uncaughtException(GameThread thread, ThrownException exception)
    {
        phone.Crashes.Enqueue(exception.Message);
        Log.Error($"The game has crashed: {exception.Message}");
        Application.Quit();
    }
}
