/*
 * Builds the two GLSL texts of a pass by joining the engine's embedded templates with the shader's
 * own code. Head writes what both stages share: version, defines, common template and property
 * uniforms. Vertex and Fragment add the varyings, their template and the shader's common code, and
 * wrap the pass's code in a function. The order matters, since GLSL must see a name before its use
 * and a define before the text that tests it.
 */
using System.Text;

namespace Engine;

/// <summary>Assembles the GLSL source of a pass for the device's compiler.</summary>
static class ShaderText
{
    static readonly string s_common = Embedded("Common.glsl");
    static readonly string s_vertex = Embedded("Vertex.glsl");
    static readonly string s_fragment = Embedded("Fragment.glsl");

    public static string Vertex(ShaderSource source, ShaderSource.Pass pass, ulong keywords, DrawKind kind)
    {
        var text = Head(source, pass, keywords, kind);
        // Fragment declares the same text with "in", so the two stages match when they are linked.
        foreach (var carried in pass.Carried) text.Append("out ").Append(carried).Append(";\n");
        text.Append(s_vertex);
        Append(text, source);
        text.Append("void change() {\n");
        // Without vertex code the function is still written, with an empty body.
        if (pass.Vertex is { } code) Append(text, code);
        return text.Append("\n}\n").ToString();
    }

    public static string Fragment(ShaderSource source, ShaderSource.Pass pass, ulong keywords, DrawKind kind)
    {
        var text = Head(source, pass, keywords, kind);
        foreach (var carried in pass.Carried) text.Append("in ").Append(carried).Append(";\n");
        text.Append(s_fragment);
        Append(text, source);
        text.Append("vec4 shade() {\n");
        Append(text, pass.Fragment!.Value);
        return text.Append("\n}\n").ToString();
    }

    static StringBuilder Head(ShaderSource source, ShaderSource.Pass pass, ulong keywords, DrawKind kind)
    {
        // GLSL allows only comments and blanks before the version, so this must stay first.
        var text = new StringBuilder("#version 330 core\n");
        // The sky also defines SCREEN, so code for that applies to it too.
        text.Append(kind switch
        {
            DrawKind.Skinned => "#define SKINNED\n",
            DrawKind.Screen => "#define SCREEN\n",
            DrawKind.Sky => "#define SCREEN\n#define SKY\n",
            _ => "",
        });
        if (pass.PlacesItself) text.Append("#define PLACES\n");
        // Bit i belongs to keyword i, as in Shader.KeywordBit: a mask of 5 defines the first and
        // the third.
        for (var i = 0; i < source.Keywords.Count; i++)
            if ((keywords >> i & 1) != 0) text.Append("#define ").Append(source.Keywords[i]).Append('\n');
        text.Append(s_common);
        foreach (var property in source.Properties) Declare(text, property);
        return text;
    }

    static void Declare(StringBuilder text, ShaderSource.Property property)
    {
        var type = property.Kind switch
        {
            ShaderSource.Kind.Float => "float",
            ShaderSource.Kind.Int => "int",
            ShaderSource.Kind.Matrix => "mat4",
            ShaderSource.Kind.Texture => "sampler2D",
            _ => "vec4",
        };
        // Declared for all shaders already.
        if (property.Name == "_ClipRect") return;
        // ShaderProgram finds the uniform again by this name. A property "_Points vectors 8"
        // becomes "uniform vec4 _Points[8];".
        text.Append("uniform ").Append(type).Append(' ').Append(property.Name);
        if (property.Kind == ShaderSource.Kind.Vectors) text.Append('[').Append(property.Count).Append(']');
        text.Append(";\n");
        // The texel size is filled in by ShaderProgram.SetTexture, which relies on the same
        // suffix; the other vector is uploaded like an ordinary property.
        if (property.Kind == ShaderSource.Kind.Texture)
            text.Append($"uniform vec4 {property.Name}_ST, {property.Name}{ShaderProgram.TexelSize};\n");
    }

    static void Append(StringBuilder text, ShaderSource source)
    {
        foreach (var code in source.Common) Append(text, code);
    }

    /// <summary>Appends code behind a #line directive, so that errors name the lines of the shader's file.</summary>
    static void Append(StringBuilder text, ShaderSource.Code code) =>
        text.Append("#line ").Append(code.Line).Append(" 1\n").Append(code.Text).Append('\n');

    static string Embedded(string name) => ShaderLibrary.Read(typeof(ShaderText).Assembly, ShaderLibrary.Folder + name);
}
