using System;

namespace Engine;

/// <summary>One run of the game: started, stepped frame by frame and ended. A process plays one at a time.</summary>
public static class Game
{
    public static bool Running { get; private set; }

    /// <summary>Without it, frames leave out the cameras and overlay canvases, which take most of their time. Back on when a run ends.</summary>
    public static bool Draws { get; set; } = true;

    /// <summary>Raised when a run is over and everything is destroyed, so that statics can be reset.</summary>
    public static event Action? Ended;

    /// <summary>
    /// Throws <see cref="PackageException"/> when the app package can't be used, <see cref="PlatformNotSupportedException"/> when no
    /// window can be opened.
    /// </summary>
    public static void Start(GameOptions options)
    {
        if (Running) throw new InvalidOperationException("A game is running already");
        MainThread.Claim();
        FrameParts.Gather();
        Application.Start(options);
        Preferences.Open(Application.PersistentPath);
        Running = true;
        try
        {
            PlayerBundle.Start(options);
            Window.Open(options);
            Mixer.Start(options);
            SoundEngine.Start();
        }
        catch
        {
            End();
            throw;
        }
        FrameParts.RunStarts();
    }

    /// <summary>Runs one frame: the methods marked with <see cref="FramePartAttribute"/>, phase by phase.</summary>
    public static void Step(float seconds)
    {
        if (!Running) throw new InvalidOperationException("No game is running");
        if (!(seconds >= 0) || float.IsInfinity(seconds))
            throw new ArgumentOutOfRangeException(nameof(seconds), seconds, "A frame has a length of 0 or more");
        Time.Advance(seconds);
        FrameParts.Run(Phase.Scenes);
        FrameParts.Run(Phase.Input);
        while (Time.TakeFixedStep())
        {
            FrameParts.Run(Phase.Fixed);
            FrameParts.Run(Phase.Physics);
        }
        for (var phase = Phase.Frame; phase <= Phase.Present; phase++)
            if (Draws || phase is not (Phase.Cameras or Phase.Overlay)) FrameParts.Run(phase);
        if (Application.IsQuitting) Close();
    }

    public static void End()
    {
        if (!Running) return;
        Close();
        Running = false;
        Draws = true;
        Listeners.Tell(Ended);
        Lifecycle.Reset();
        Steps.Reset();
        Routines.Reset();
        LaterCalls.Reset();
        Tweens.Reset();
        Scenes.SceneManager.Reset();
        LoadRequest.Reset();
        AssetBundle.Reset();
        PlayerBundle.Reset();
        Layers.Reset();
        Input.Reset();
        Screen.Reset();
        // Written before the graphics driver is unloaded: a fault in there would end the process.
        Preferences.Close();
        Window.Close();
        Time.Reset();
        MainThread.Forget();
        Application.Reset();
        ZipDirectory.ForgetAll();
        Disk.Current = new Disk();
        Log.Reset();
    }

    /// <summary>Runs the quit steps, then destroys all objects. The run's other state stays readable until <see cref="End"/>.</summary>
    static void Close()
    {
        if (Application.HasQuit) return;
        Application.Close();
        Steps.Quit();
        Scenes.SceneManager.DestroyAll();
    }
}
