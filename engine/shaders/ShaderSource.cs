using System.Collections.Generic;

namespace Engine;

/// <summary>A parsed shader file.</summary>
public sealed class ShaderSource
{
    internal const int MostPasses = 8, MostKeywords = 60;

    internal enum Kind : byte { Float, Int, Vector, Color, Matrix, Texture, Vectors }

    /// <summary>
    /// A piece of GLSL with the line at which it begins in the file, so that the compiler reports the file's line numbers.
    /// </summary>
    internal readonly record struct Code(string Text, int Line);

    internal sealed record Property(string Name, Kind Kind, int Count)
    {
        public readonly PropertyId Id = Name;
    }

    internal sealed class Pass
    {
        public PassState State = new();

        /// <summary>The pass's own varyings, as GLSL declarations without their semicolon.</summary>
        public List<string> Carried { get; } = [];

        public Code? Vertex, Fragment;

        /// <summary>Whether the vertex code runs after the transform and may set the clip position itself.</summary>
        public bool PlacesItself;
    }

    internal int Queue { get; set; } = 2000;
    internal List<Property> Properties { get; } = [];
    internal List<string> Keywords { get; } = [];

    /// <summary>Shared by all passes, in front of their code.</summary>
    internal List<Code> Common { get; } = [];

    internal Pass?[] Passes { get; } = new Pass?[MostPasses];

    /// <summary>The default values of the properties.</summary>
    internal PropertyBlock Defaults { get; } = new();

    /// <summary>Throws <see cref="ShaderException"/> for any fault outside the GLSL, which only a graphics device can check.</summary>
    public static ShaderSource Read(string text) => new ShaderReader(text).Read();

    /// <summary>The name in a file's first line; empty when that line is malformed.</summary>
    internal static string NameIn(string text)
    {
        try { return new ShaderReader(text).ReadName(); }
        catch (ShaderException) { return ""; }
    }
}
