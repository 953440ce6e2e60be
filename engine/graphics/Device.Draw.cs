namespace Engine;

static partial class Device
{
    /// <summary>Keywords that the engine sets, for shaders that declare them.</summary>
    const string LightMapKeyword = "LIGHTMAP_ON", SoftKeyword = "SOFT_ON";

    static readonly PropertyId s_softRange = "_SoftRange";
    static Material? s_errorMaterial;

    /// <summary>
    /// Sets up a pass of a material for the next draw calls. A null material or a faulty shader draws as <c>Engine/Error</c>. False
    /// when there is nothing to draw with.
    /// </summary>
    public static bool Use(Material? material, int pass, PropertyBlock? block, DrawKind kind, in ObjectValues o)
    {
        if (!IsOpen) return false;
        StreamedQuads.Flush();
        if (!material)
        {
            if (!s_errorMaterial) s_errorMaterial = new(Shader.Error);
            material = s_errorMaterial;
        }
        var shader = material.Shader;
        var program = shader.HasPass(pass) ? Program(shader, pass, material, block, kind, o) : null;
        if (program is null)
        {
            shader = Shader.Error;
            pass = 0;
            program = Program(shader, pass, material, block, kind, o);
            if (program is null) return false;
        }
        SendValues();
        s_context.Target!.Draws++;
        program.Use(material.Values, block, o);
        var state = shader.Source.Passes[pass]!.State;
        var isSurface = kind is DrawKind.Mesh or DrawKind.Skinned;
        if (!isSurface)
        {
            state.Cull = Culling.Off;
            state.DepthTest = kind == DrawKind.Sky;
            state.DepthWrite = false;
        }
        state.DepthWrite &= o.Depth == DepthUse.Whole;
        state.DepthTest &= o.Depth != DepthUse.None;
        // A negative scale reverses the winding of every triangle.
        Apply(state, o.Stencil, isSurface && o.ToWorld.Determinant < 0);
        return true;
    }

    static ShaderProgram? Program(Shader shader, int pass, Material material, PropertyBlock? block, DrawKind kind, in ObjectValues o)
    {
        var keywords = material.KeywordsFor(shader);
        if (o.LightMap) keywords |= shader.KeywordBit(LightMapKeyword);
        var soft = shader.KeywordBit(SoftKeyword);
        if (soft != 0 && ShaderProgram.FindNumbers(s_softRange, block, material.Values, shader.Source.Defaults) is [{ x: > 0 }, ..])
            keywords |= soft;
        return shader.ProgramFor(pass, keywords, kind);
    }
}
