using System.Collections.Concurrent;

namespace Engine;

/// <summary>
/// An OpenGL object. It is freed by <see cref="Free"/>, or after the garbage collector has found it. It dies with the window for which
/// it was made.
/// </summary>
sealed class DeviceObject(DeviceObject.Kind kind, uint name)
{
    public enum Kind : byte { Texture, Buffer, Framebuffer, VertexArray, Program }

    static readonly ConcurrentQueue<(Kind Kind, uint Name, int Window)> s_lost = new();

    readonly int _window = Device.WindowNumber;
    bool _freed;

    public uint Name { get; } = name;
    public bool IsAlive => !_freed && _window == Device.WindowNumber;

    ~DeviceObject()
    {
        if (IsAlive) s_lost.Enqueue((kind, Name, _window));
    }

    public void Free()
    {
        if (IsAlive) Delete(kind, Name);
        _freed = true;
    }

    /// <summary>Frees the objects that finalizers have queued. Runs on the main thread, the only one that may call the device.</summary>
    public static void FreeLost()
    {
        while (s_lost.TryDequeue(out var lost))
            if (lost.Window == Device.WindowNumber) Delete(lost.Kind, lost.Name);
    }

    static void Delete(Kind kind, uint name)
    {
        if (!Device.IsOpen) return;
        var gl = Device.GL;
        switch (kind)
        {
            case Kind.Texture: gl.DeleteTexture(name); break;
            case Kind.Buffer: gl.DeleteBuffer(name); break;
            case Kind.Framebuffer: gl.DeleteFramebuffer(name); break;
            case Kind.VertexArray: gl.DeleteVertexArray(name); break;
            case Kind.Program: gl.DeleteProgram(name); break;
        }
        // The device may reuse the name for a new object.
        Device.ForgetBindings();
    }
}
