/*
 * Feeds one linked GLSL program with the values for a draw. The constructor lists the active
 * uniforms and takes out by name those that the engine fills itself; what is left counts as shader
 * properties, split into samplers and numbers. Use then binds the program, sends the object's
 * values, binds the textures, and uploads the numbers only when a stamp shows that the material,
 * the block or the globals differ from the last call. That skipping works because uniforms belong
 * to the program and keep their values while other programs are in use.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>One compiled pass for one set of keywords. It skips uploading values that haven't changed since its last use.</summary>
sealed unsafe class ShaderProgram
{
    public const string TexelSize = "_TexelSize";

    /// <summary>
    /// Properties get the texture units 0 to 11. The units behind them are the engine's own, so a
    /// higher MostTextures means moving those as well.
    /// </summary>
    const int MostTextures = 12, LightMapUnit = 12, DepthUnit = 13, BonesUnit = 14;

    /// <summary>
    /// Size is the array length, 1 for a uniform that is no array.
    /// </summary>
    readonly record struct Number(int Id, int Location, int Size, UniformType Type);

    /// <summary>A texture property, and the location of its texel size uniform; -1 when the shader doesn't use that.</summary>
    readonly record struct Sampler(int Id, int SizeLocation);

    readonly DeviceObject _program;
    readonly PropertyBlock _defaults;
    readonly Number[] _numbers;
    readonly Sampler[] _samplers;
    readonly int _object, _inverse, _lightMapPlace, _lightMapIndex, _weightCount, _firstBone;
    readonly bool _readsLightMap, _readsDepth;

    /// <summary>
    /// The stamps of the values uploaded last. -1 stands for no upload yet, and a block stamp of 0
    /// for no block or an empty one.
    /// </summary>
    long _materialStamp = -1, _blockStamp, _globalStamp;

    public ShaderProgram(DeviceObject program, PropertyBlock defaults)
    {
        _program = program;
        _defaults = defaults;
        var gl = Device.GL;
        // Uniform1 writes to the bound program, so this must come before a sampler is given its
        // unit.
        Device.BindProgram(program.Name);
        var all = Uniforms().ToDictionary(u => u.Name);
        _object = Take("ObjectMatrix");
        _inverse = Take("ObjectInverse");
        _lightMapPlace = Take("LightMapPlace");
        _lightMapIndex = Take("LightMapIndex");
        _weightCount = Take("WeightCount");
        _readsLightMap = TakeSampler("LightMap", LightMapUnit);
        _readsDepth = TakeSampler("OpaqueDepth", DepthUnit);
        _firstBone = Take("FirstBone");
        TakeSampler("Bones", BonesUnit);
        var frame = gl.GetUniformBlockIndex(program.Name, "Frame");
        // OpenGL returns the highest uint as the index when the program has no such block.
        if (frame != uint.MaxValue) gl.UniformBlockBinding(program.Name, frame, 0);

        // Copied to an array first, because the projection below removes texel sizes from the
        // dictionary that this query reads.
        var samplers = all.Values.Where(u => IsTexture(u.Type)).Take(MostTextures).ToArray();
        _samplers = [.. samplers.Select((u, unit) =>
        {
            gl.Uniform1(u.Location, unit);
            return new Sampler((PropertyId)u.Name, Take(u.Name + TexelSize));
        })];
        // Must follow the samplers: by now their texel sizes have left the dictionary and aren't
        // mistaken for properties.
        _numbers = [.. all.Values
            .Where(u => !IsTexture(u.Type))
            .Select(u => new Number((PropertyId)u.Name, u.Location, u.Size, u.Type))];

        // Removing the uniform keeps it from being listed as a property. -1 means that the program
        // doesn't use it, which the sending code tests for.
        int Take(string name) => all.Remove(name, out var uniform) ? uniform.Location : -1;

        bool TakeSampler(string name, int unit)
        {
            var location = Take(name);
            if (location >= 0) gl.Uniform1(location, unit);
            return location >= 0;
        }
    }

    public bool IsAlive => _program.IsAlive;

    public void Use(PropertyBlock material, PropertyBlock? block, in ObjectValues o)
    {
        Device.BindProgram(_program.Name);
        SetObject(o);
        var globals = Shader.Globals;
        var blockStamp = block is { IsEmpty: false } ? block.Stamp : 0;
        var changed = _materialStamp != material.Stamp || _blockStamp != blockStamp || _globalStamp != globals.Stamp;
        _materialStamp = material.Stamp;
        _blockStamp = blockStamp;
        _globalStamp = globals.Stamp;
        if (blockStamp == 0) block = null;
        // Texture units belong to the device and are shared by the programs, so textures are bound
        // on each call, even when nothing changed.
        for (var unit = 0; unit < _samplers.Length; unit++) SetTexture(unit, Find(_samplers[unit].Id, block, material, globals), changed);
        if (!changed) return;
        foreach (ref readonly var number in _numbers.AsSpan()) Set(number, block, material);
    }

    static bool IsTexture(UniformType type) => type is UniformType.Sampler2D or UniformType.Sampler2DMultisample;

    void SetObject(in ObjectValues o)
    {
        var gl = Device.GL;
        // Sent without transposing, since matrices are stored column by column, as OpenGL expects
        // them.
        if (_object >= 0) fixed (Matrix4x4* matrix = &o.ToWorld) gl.UniformMatrix4(_object, 1, false, (float*)matrix);
        if (_inverse >= 0)
        {
            // Worked out only for programs that read it.
            var inverse = o.ToWorld.Inverse;
            gl.UniformMatrix4(_inverse, 1, false, (float*)&inverse);
        }
        if (_lightMapPlace >= 0) gl.Uniform4(_lightMapPlace, o.LightMapPlace.x, o.LightMapPlace.y, o.LightMapPlace.z, o.LightMapPlace.w);
        if (_lightMapIndex >= 0) gl.Uniform1(_lightMapIndex, (float)o.LightMapIndex);
        if (_weightCount >= 0) gl.Uniform1(_weightCount, (float)o.WeightCount);
        // White stands in for a missing light map; otherwise the unit would keep whatever was
        // bound there before.
        if (_readsLightMap) (o.LightMap ? o.LightMap : Texture2D.White).Bind(LightMapUnit);
        if (_readsDepth) (Device.OpaqueDepth ? (Texture)Device.OpaqueDepth : Texture2D.White).Bind(DepthUnit);
        if (_firstBone >= 0)
        {
            BoneBuffer.Bind(BonesUnit);
            gl.Uniform1(_firstBone, o.FirstBone);
        }
    }

    void SetTexture(int unit, Texture texture, bool changed)
    {
        texture.Bind(unit);
        var location = _samplers[unit].SizeLocation;
        // A texture of 256 by 128 gives 1/256, 1/128, 256, 128.
        if (changed && location >= 0) Device.GL.Uniform4(location, 1f / texture.Width, 1f / texture.Height, texture.Width, texture.Height);
    }

    /// <summary>
    /// Searches in the order of FindNumbers and ends with white. The file's default comes before
    /// the globals, so a global texture reaches only properties without a default.
    /// </summary>
    Texture Find(int id, PropertyBlock? block, PropertyBlock material, PropertyBlock globals)
    {
        if (block is not null && block.TryGetTexture(id, out var texture)) return texture;
        if (material.TryGetTexture(id, out texture)) return texture;
        if (_defaults.TryGetTexture(id, out texture)) return texture;
        return globals.TryGetTexture(id, out texture) ? texture : Texture2D.White;
    }

    /// <summary>A property's value from the first of block, material, defaults and globals that has it; empty if none has.</summary>
    public static ReadOnlySpan<Vector4> FindNumbers(int id, PropertyBlock? block, PropertyBlock material, PropertyBlock defaults)
    {
        // A value comes whole from one source: with 3 vectors in the block and 8 in the material,
        // the result has 3.
        var value = block is null ? default : block.NumbersOf(id);
        if (value.IsEmpty) value = material.NumbersOf(id);
        if (value.IsEmpty) value = defaults.NumbersOf(id);
        return value.IsEmpty ? Shader.Globals.NumbersOf(id) : value;
    }

    void Set(in Number number, PropertyBlock? block, PropertyBlock material)
    {
        var value = FindNumbers(number.Id, block, material, _defaults);
        // Counted in vectors: an array of two mat4 needs 8, a single float 1.
        var needed = number.Type == UniformType.FloatMat4 ? 4 * number.Size : number.Size;
        if (value.Length >= needed) Send(number, value);
        else
        {
            // Missing numbers are zero.
            Span<Vector4> whole = stackalloc Vector4[needed];
            value.CopyTo(whole);
            Send(number, whole);
        }
    }

    static void Send(in Number number, ReadOnlySpan<Vector4> values)
    {
        fixed (Vector4* first = values) Send(number, first);
    }

    /// <summary>
    /// Vec4 and mat4 uniforms are sent as whole arrays, the other types listed as one element. Int
    /// and bool drop the fraction, so 2.7 arrives as 2. A type that isn't listed is not sent.
    /// </summary>
    static void Send(in Number number, Vector4* value)
    {
        var gl = Device.GL;
        switch (number.Type)
        {
            case UniformType.Float: gl.Uniform1(number.Location, value->x); break;
            case UniformType.Int or UniformType.Bool: gl.Uniform1(number.Location, (int)value->x); break;
            case UniformType.FloatVec2: gl.Uniform2(number.Location, value->x, value->y); break;
            case UniformType.FloatVec3: gl.Uniform3(number.Location, value->x, value->y, value->z); break;
            case UniformType.FloatVec4: gl.Uniform4(number.Location, (uint)number.Size, (float*)value); break;
            case UniformType.FloatMat4: gl.UniformMatrix4(number.Location, (uint)number.Size, false, (float*)value); break;
        }
    }

    /// <summary>The active uniforms outside the Frame block.</summary>
    IEnumerable<(string Name, int Location, int Size, UniformType Type)> Uniforms()
    {
        var gl = Device.GL;
        var count = gl.GetProgram(_program.Name, ProgramPropertyARB.ActiveUniforms);
        var found = new List<(string, int, int, UniformType)>();
        for (var i = 0u; i < count; i++)
        {
            var name = gl.GetActiveUniform(_program.Name, i, out var size, out var type);
            // Members of a uniform block have no location of their own, which keeps those of Frame
            // out.
            var location = gl.GetUniformLocation(_program.Name, name);
            // OpenGL reports an array as _Points[0], while its property is called _Points.
            if (location >= 0) found.Add((name.Split('[')[0], location, size, type));
        }
        return found;
    }
}
