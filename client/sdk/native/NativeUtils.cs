using Engine;

/// <summary>Memory and network figures for the developer overlay. This platform has no plug-in for the network part.</summary>
public static class NativeUtils
{
    const float MemoryInterval = 10;

    static State s_state = new();

    static NativeUtils() => Game.Ended += static () => s_state = new();

    public enum NetworkType { NetNone, Net3G, NetWiFi }

    /// <summary>
    /// What the app occupies, measured at most every ten seconds. A Java call that fails raises, and is tried again ten seconds later.
    /// </summary>
    public static long GetCurrentMemoryBytes()
    {
        var state = s_state;
        var now = Time.RealNow;
        if (now - state.lastUpdate < MemoryInterval) return state.pss;
        state.lastUpdate = now;
        state.activityManager ??= FindActivityManager();
        state.pids ??= [FindProcessId()];

        var processes = state.activityManager.Call<JavaObject[]>("getProcessMemoryInfo", state.pids);
        using var own = processes![0];
        state.pss = own.Call<int>("getTotalPss") * 1024L;
        return state.pss;
    }

    public static bool IsNetworkAvailable()
    {
        Log.Line("NetworkStatus = 0");
        return false;
    }

    public static NetworkType GetNetworkStatus() => NetworkType.NetNone;

    /// <summary>Has no effect on this platform.</summary>
    public static void NativeAlertMsg(string? msg) { }

    /// <inheritdoc cref="NativeAlertMsg"/>
    public static void ReportMemory(string? eventName) { }

    static JavaObject FindActivityManager()
    {
        using var activity = JavaRuntime.GetActivity();
        return activity?.Call<JavaObject>("getSystemService", "activity") ?? throw new JavaException("The phone has no activity manager");
    }

    static int FindProcessId()
    {
        using var process = new JavaClass("android.os.Process");
        return process.CallStatic<int>("myPid");
    }

    sealed class State
    {
        public float lastUpdate = float.NegativeInfinity;
        public long pss;
        public JavaObject? activityManager;
        public int[]? pids;
    }
}
