using System;

namespace Services;

/// <summary>Knows what the phone's processes occupy.</summary>
sealed class ActivityManager
{
    public MemoryInfo[] getProcessMemoryInfo(int[] processIds) => Array.ConvertAll(processIds, static id => new MemoryInfo(id));
}
