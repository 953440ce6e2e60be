using System;
using Engine;

namespace KZ;

/// <summary>Knows the main thread from the moment at which the first <see cref="MainThreadManager"/> is created.</summary>
public static class ThreadManagement
{
    static ThreadManagement() => Game.Ended += static () => MainThreadId = 0;

    public static int MainThreadId { get; private set; }

    public static bool IsMainThread => Environment.CurrentManagedThreadId == MainThreadId;

    public static void Initialize() => MainThreadId = Environment.CurrentManagedThreadId;
}
