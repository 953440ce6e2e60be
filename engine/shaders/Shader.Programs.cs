/*
 * Compiles the shader's variants on demand and caches them by pass, keywords and draw kind.
 * ProgramFor asks Compile for what the cache lacks; Compile attaches both stages and links them.
 * An error in either step goes through Fail, which sets _failed, and from then on ProgramFor
 * returns null for all variants, even cached ones.
 */
using System;
using System.Collections.Generic;
using System.Text.RegularExpressions;
using Silk.NET.OpenGL;

namespace Engine;

public sealed partial class Shader
{
    readonly Dictionary<(int Pass, ulong Keywords, DrawKind Kind), ShaderProgram?> _programs = [];
    bool _failed;

    /// <summary>How many programs were compiled in this process.</summary>
    internal static int Compiled { get; private set; }

    /// <summary>
    /// The cached program of a variant, compiled at first use. Null when the shader doesn't compile, which is logged once.
    /// </summary>
    internal ShaderProgram? ProgramFor(int pass, ulong keywords, DrawKind kind)
    {
        if (_failed) return null;
        var key = (pass, keywords, kind);
        // A cached program that is no longer alive is compiled again and its entry replaced.
        if (_programs.TryGetValue(key, out var program) && program is { IsAlive: true }) return program;
        return _programs[key] = Compile(_source.Passes[pass]!, keywords, kind);
    }

    internal override void Release() => _programs.Clear();

    ShaderProgram? Compile(ShaderSource.Pass pass, ulong keywords, DrawKind kind)
    {
        var gl = Device.GL;
        Compiled++;
        var program = new DeviceObject(DeviceObject.Kind.Program, gl.CreateProgram());
        // The fragment stage isn't compiled once the vertex stage has failed.
        if (!Attach(ShaderType.VertexShader, ShaderText.Vertex(_source, pass, keywords, kind)) ||
            !Attach(ShaderType.FragmentShader, ShaderText.Fragment(_source, pass, keywords, kind))) return null;
        gl.LinkProgram(program.Name);
        if (gl.GetProgram(program.Name, ProgramPropertyARB.LinkStatus) != 0) return new(program, _source.Defaults);
        Fail(gl.GetProgramInfoLog(program.Name));
        return null;

        bool Attach(ShaderType type, string text)
        {
            var part = gl.CreateShader(type);
            gl.ShaderSource(part, text);
            gl.CompileShader(part);
            var compiled = gl.GetShader(part, ShaderParameterName.CompileStatus) != 0;
            if (compiled) gl.AttachShader(program.Name, part);
            else Fail(gl.GetShaderInfoLog(part));
            // OpenGL keeps an attached shader until its program lets go of it, so linking still
            // works after this.
            gl.DeleteShader(part);
            return compiled;
        }
    }

    void Fail(int line, string reason)
    {
        if (!_failed) Log.Error($"{File}:{line}: {reason}");
        _failed = true;
    }

    /// <summary>Logs the compiler's first error only; later ones mostly follow from it.</summary>
    void Fail(string compilerText)
    {
        var lines = compilerText.Split('\n');
        // A log without the word "error" is represented by its first line.
        var first = Array.Find(lines, static l => l.Contains("error", StringComparison.OrdinalIgnoreCase)) ?? lines[0];
        var place = Place().Match(first);
        Fail(place.Success ? int.Parse(place.Groups[1].ValueSpan) : 1, first[place.Length..].Trim());
    }

    /// <summary>Compilers write "1:12(5): error: ..." or "1(12) : error ...", some with "ERROR: " in front.</summary>
    [GeneratedRegex(@"^(?:ERROR: )?\d+[:(](\d+)(?:\(\d+\))?\)?\s*: ")]
    private static partial Regex Place();
}
