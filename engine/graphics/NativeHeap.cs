using System;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// A software renderer allocates and frees large buffers in every draw. The C library of Linux may give such memory back to the system
/// at once, and then each draw pays the page faults again: 10 ms a frame with eight figures.
/// </summary>
static unsafe class NativeHeap
{
    /// <summary>The parameters M_TRIM_THRESHOLD and M_MMAP_THRESHOLD of mallopt.</summary>
    const int TrimThreshold = -1, MapThreshold = -3;

    const int Megabyte = 1 << 20;

    /// <summary>Raises both thresholds, so that the C library keeps freed blocks for reuse.</summary>
    public static void KeepFreedMemory()
    {
        if (!OperatingSystem.IsLinux() || !NativeLibrary.TryGetExport(NativeLibrary.GetMainProgramHandle(), "mallopt", out var address))
            return;
        var setOption = (delegate* unmanaged<int, int, int>)address;
        setOption(MapThreshold, 32 * Megabyte);
        setOption(TrimThreshold, 64 * Megabyte);
    }
}
