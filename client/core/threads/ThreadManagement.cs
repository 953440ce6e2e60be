using System;
using Engine;

namespace KZ;

/// <summary>The main thread's id, known once the first <see cref="MainThreadManager"/> has been created.</summary>
public static class ThreadManagement
{
    static ThreadManagement() => Game.Ended += static () => MainThreadId = 0;

    public static int MainThreadId { get; private set; }

    public static bool IsMainThread => Environment.CurrentManagedThreadId == MainThreadId;

    public static void Initialize() => MainThreadId = Environment.CurrentManagedThreadId;
}
