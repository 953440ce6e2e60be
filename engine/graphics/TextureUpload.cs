using System;
using System.Threading;
using System.Threading.Tasks;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>The upload of one texture, made by the upload thread, or by the main thread if that needs it earlier.</summary>
sealed class TextureUpload(Texture2D texture)
{
    readonly TaskCompletionSource<DeviceObject?> _made = new();
    int _claimed;

    /// <summary>True once <see cref="Take"/> doesn't have to wait.</summary>
    public bool IsDone => _made.Task.IsCompleted;

    /// <summary>Called by the upload thread. Null leaves the texture to the main thread.</summary>
    public void Run(GL? gl)
    {
        if (Interlocked.Exchange(ref _claimed, 1) != 0) return;
        DeviceObject? made = null;
        try
        {
            if (gl is not null) made = texture.Make(gl);
        }
        catch (Exception)
        {
            // The main thread will try again, and report the fault where the texture is drawn.
        }
        _made.SetResult(made);
    }

    /// <summary>Waits for an upload that has begun. Null, for one that hadn't: the main thread then has to make the texture.</summary>
    public DeviceObject? Take()
    {
        if (Interlocked.Exchange(ref _claimed, 1) == 0) _made.SetResult(null);
        return _made.Task.GetAwaiter().GetResult();
    }
}
