using System;
using System.Collections;
using Engine;

namespace Veltra.Framework;

/// <summary>
/// Runs the start-up chain on <see cref="VeltraCore"/>, once in a run. If no launcher waits, the chain completes inside
/// <see cref="Start(Action)"/>. An exception in a launcher is logged and ends the chain; the callback then never runs.
/// </summary>
public static class VeltraFramework
{
    const int FileSystemSlot = 0, HotfixSlot = 1;

    static Launcher?[] _ListLauncher = NewSlots();
    static bool _IsStart;

    static VeltraFramework() => Game.Ended += static () =>
    {
        _ListLauncher = NewSlots();
        _IsStart = false;
    };

    public static IFileSystemLauncher? FileSystemLauncher => (IFileSystemLauncher?)_ListLauncher[FileSystemSlot];

    public static IHotfixLauncher? HotfixLauncher
    {
        get => (IHotfixLauncher?)_ListLauncher[HotfixSlot];
        set => _ListLauncher[HotfixSlot] = (Launcher?)value;
    }

    /// <summary>The trigger fires when the chain has ended.</summary>
    public static WaitForTrigger Start()
    {
        var end = new WaitForTrigger();
        Start(end.Trigger);
        return end;
    }

    public static bool IsStarted => _IsStart;

    public static void Start(Action? onComplete)
    {
        if (_IsStart) throw new VeltraException("VeltraFramework already started.");
        _IsStart = true;
        VeltraCore.Instance.Run(Chain(onComplete));
    }

    static Launcher?[] NewSlots() => [new Core.FileSystem.FileSystemLauncher(), new HotfixLauncher()];

    static IEnumerator Chain(Action? onComplete)
    {
        foreach (var launcher in _ListLauncher)
            if (launcher is not (null or IHotfixLauncher)) yield return VeltraCore.Instance.Run(launcher.Execute());
        onComplete?.Invoke();
    }
}
