using System.Diagnostics;

namespace Services;

/// <summary>The memory of one process.</summary>
sealed class MemoryInfo(int processId)
{
    /// <summary>In kibibytes.</summary>
    public int getTotalPss()
    {
        using var process = Process.GetProcessById(processId);
        return (int)(process.WorkingSet64 / 1024);
    }
}
