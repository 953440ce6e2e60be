namespace Engine;

static partial class Device
{
    const string LightMapKeyword = "LIGHTMAP_ON";

    static Material? s_errorMaterial;

    /// <summary>
    /// Makes the next draw calls use a pass of a material. An object without one shows <c>Engine/Error</c>. False when there
    /// is nothing to draw with.
    /// </summary>
    public static bool Use(Material? material, int pass, PropertyBlock? block, DrawKind kind, in ObjectValues o)
    {
        if (!IsOpen) return false;
        StreamedQuads.Flush();
        if (!material) material = s_errorMaterial ? s_errorMaterial : s_errorMaterial = new(Shader.Error);
        var shader = material.Shader;
        var program = shader.HasPass(pass) ? Program(shader, pass, material, kind, o) : null;
        if (program is null)
        {
            (shader, pass) = (Shader.Error, 0);
            program = Program(shader, pass, material, kind, o);
            if (program is null) return false;
        }
        SendValues();
        s_context.Target!.Draws++;
        program.Use(material.Values, block, o);
        var state = shader.Source.Passes[pass]!.State;
        var isSurface = kind is DrawKind.Mesh or DrawKind.Skinned;
        if (!isSurface) (state.Cull, state.DepthTest, state.DepthWrite) = (Culling.Off, kind == DrawKind.Sky, false);
        state.DepthWrite &= o.Depth == DepthUse.Whole;
        state.DepthTest &= o.Depth != DepthUse.None;
        // A negative scale turns every surface round.
        Apply(state, o.Stencil, isSurface && o.ToWorld.Determinant < 0);
        return true;
    }

    static ShaderProgram? Program(Shader shader, int pass, Material material, DrawKind kind, in ObjectValues o)
    {
        var keywords = material.KeywordsFor(shader);
        if (o.LightMap) keywords |= shader.KeywordBit(LightMapKeyword);
        return shader.ProgramFor(pass, keywords, kind);
    }
}
