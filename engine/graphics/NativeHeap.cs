using System;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>When the C library of Linux gives freed memory back to the system. Does nothing where it lacks these functions.</summary>
static unsafe class NativeHeap
{
    /// <summary>The parameters M_TRIM_THRESHOLD and M_MMAP_THRESHOLD of mallopt.</summary>
    const int TrimThreshold = -1, MapThreshold = -3;

    const int Megabyte = 1 << 20;

    /// <summary>
    /// Raises both thresholds, so that freed blocks are kept for reuse. A software renderer allocates and frees large buffers in every draw,
    /// and would pay the page faults again each time: 10 ms a frame with eight figures.
    /// </summary>
    public static void KeepFreedMemory()
    {
        var setOption = (delegate* unmanaged<int, int, int>)Find("mallopt");
        if (setOption is null) return;
        setOption(MapThreshold, 32 * Megabyte);
        setOption(TrimThreshold, 64 * Megabyte);
    }

    /// <summary>Gives back all pages that are free.</summary>
    public static void Trim()
    {
        var trim = (delegate* unmanaged<nuint, int>)Find("malloc_trim");
        if (trim is not null) trim(0);
    }

    static nint Find(string function) => OperatingSystem.IsLinux()
        && NativeLibrary.TryGetExport(NativeLibrary.GetMainProgramHandle(), function, out var address) ? address : 0;
}
