using System;
using System.Collections.Concurrent;
using System.Threading;
using System.Threading.Tasks;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>
/// Uploads the pictures of bundles on a separate thread, in the order in which they are decoded: a large one takes longer than a frame
/// may last.
/// </summary>
static class TextureUploads
{
    static readonly Lock s_lock = new();

    static readonly TimeSpan s_patience = TimeSpan.FromSeconds(0.3);

    /// <summary>Null until the window has its first picture.</summary>
    static BlockingCollection<Action<GL?>>? s_waiting;

    static SharedContext? s_context;
    static Thread? s_thread;

    /// <summary>Callable from any thread. Null without a display.</summary>
    public static TextureUpload? Add(Texture2D texture)
    {
        if (!Device.IsOpen) return null;
        var upload = new TextureUpload(texture);
        lock (s_lock)
        {
            if (s_thread is null) MainThread.Post(Start);
            s_waiting ??= [];
            s_waiting.Add(upload.Run);
        }
        return upload;
    }

    /// <summary>
    /// Frees the memory of deleted textures that the thread has made. The driver keeps it until their context is used again. Uploads come
    /// first, so it may happen only after this method has returned.
    /// </summary>
    public static void FreeDeleted()
    {
        var isDone = new TaskCompletionSource();
        lock (s_lock)
        {
            if (s_waiting is null) return;
            s_waiting.Add(gl =>
            {
                gl?.Finish();
                isDone.SetResult();
            });
        }
        isDone.Task.Wait(s_patience);
    }

    /// <summary>Ends the thread after the upload that it is making. Called before the window's context is destroyed.</summary>
    public static void Stop()
    {
        lock (s_lock)
        {
            s_waiting?.CompleteAdding();
            s_waiting = null;
        }
        s_thread?.Join();
        s_thread = null;
        s_context?.Close();
        s_context = null;
    }

    static void Start()
    {
        if (s_thread is not null || s_waiting is not { } waiting) return;
        s_context = SharedContext.Create();
        s_thread = new(() => Run(waiting, s_context)) { IsBackground = true, Name = "Texture uploads" };
        s_thread.Start();
    }

    /// <summary>Without a context, and after the end, it leaves all textures to the main thread.</summary>
    static void Run(BlockingCollection<Action<GL?>> waiting, SharedContext? context)
    {
        var gl = context is not null && context.Enter() ? Device.GL : null;
        foreach (var work in waiting.GetConsumingEnumerable()) work(waiting.IsAddingCompleted ? null : gl);
        context?.Leave();
    }
}
