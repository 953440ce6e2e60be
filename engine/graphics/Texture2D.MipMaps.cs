using System;
using System.Buffers;
using System.Runtime.CompilerServices;
using Silk.NET.OpenGL;

namespace Engine;

partial class Texture2D
{
    /// <summary>
    /// Makes the mipmaps on the CPU. A software driver would draw them, level by level, after waiting for everything that is being drawn.
    /// </summary>
    unsafe void UploadMipMaps(GL gl, byte[] bytes)
    {
        var (inner, outer) = Layout;
        var (width, height) = (Width, Height);
        var pixels = ArrayPool<byte>.Shared.Rent(Math.Max(width / 2, 1) * Math.Max(height / 2, 1) * SizeOf(Format));
        fixed (byte* whole = bytes, smaller = pixels)
        {
            for (var level = 1; width > 1 || height > 1; level++)
            {
                Halve(level == 1 ? whole : smaller, width, height, smaller, SizeOf(Format));
                (width, height) = (Math.Max(width / 2, 1), Math.Max(height / 2, 1));
                gl.TexImage2D(TextureTarget.Texture2D, level, inner, (uint)width, (uint)height, 0, outer, PixelType.UnsignedByte, smaller);
            }
        }
        ArrayPool<byte>.Shared.Return(pixels);
    }

    /// <summary>Averages blocks of 2 x 2 pixels. The target may be the source.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static unsafe void Halve(byte* source, int width, int height, byte* target, int channels)
    {
        var right = width > 1 ? channels : 0;
        var up = height > 1 ? width * channels : 0;
        for (var y = 0; y < Math.Max(height / 2, 1); y++)
        {
            var from = source + 2 * y * width * channels;
            for (var x = 0; x < Math.Max(width / 2, 1); x++, from += channels)
                for (var channel = 0; channel < channels; channel++, from++)
                    *target++ = (byte)((from[0] + from[right] + from[up] + from[right + up] + 2) / 4);
        }
    }
}
