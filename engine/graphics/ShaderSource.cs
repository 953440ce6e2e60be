using System.Collections.Generic;

namespace Engine;

/// <summary>A shader's file, taken apart.</summary>
public sealed class ShaderSource
{
    internal const int MostPasses = 8, MostKeywords = 60;

    internal enum Kind : byte { Float, Int, Vector, Color, Matrix, Texture, Vectors }

    /// <summary>Where a piece of GLSL begins in the file, so that the compiler can name its lines.</summary>
    internal readonly record struct Code(string Text, int Line);

    internal sealed record Property(string Name, Kind Kind, int Count)
    {
        public readonly PropertyId Id = Name;
    }

    internal sealed class Pass
    {
        public PassState State = new();

        /// <summary>What the vertices hand to the pixels besides the usual, as GLSL declarations without their semicolon.</summary>
        public List<string> Carried { get; } = [];

        public Code? Vertex, Fragment;

        /// <summary>Whether the vertex code finds the place on the target itself.</summary>
        public bool PlacesItself;
    }

    internal int Queue { get; set; } = 2000;
    internal List<Property> Properties { get; } = [];
    internal List<string> Keywords { get; } = [];

    /// <summary>Shared by all passes, in front of their code.</summary>
    internal List<Code> Common { get; } = [];

    internal Pass?[] Passes { get; } = new Pass?[MostPasses];

    /// <summary>What the file gives the properties.</summary>
    internal PropertyBlock Defaults { get; } = new();

    /// <summary>Throws <see cref="ShaderException"/> for anything wrong but its GLSL, which only a graphics device can judge.</summary>
    public static ShaderSource Read(string text) => new ShaderReader(text).Read();

    /// <summary>What a file calls its shader; empty when it doesn't begin as it should.</summary>
    internal static string NameIn(string text)
    {
        try { return new ShaderReader(text).ReadName(); }
        catch (ShaderException) { return ""; }
    }
}
