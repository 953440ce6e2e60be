using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Blits: drawing textures onto textures or the screen.</summary>
public static class Graphics
{
    static readonly PropertyId s_mainTexture = "_MainTex";
    static readonly PropertyBlock s_source = new();
    static readonly ObjectValues s_object = new();
    static DeviceObject? s_noVertices;

    /// <summary>What a null target means in place of the screen, while a camera runs command buffers or effects.</summary>
    internal static DrawPlace? Place { get; set; }

    /// <summary>For views through a mirror, which reverses the winding of every triangle.</summary>
    public static bool InvertCulling { get => Device.InvertCulling; set => Device.InvertCulling = value; }

    /// <summary>
    /// Draws a texture over all of another, or of the screen for null. The material sees the source as "_MainTex", in this call only;
    /// without a material it is copied. Without a pass number every pass runs in turn; a pass that the shader lacks copies.
    /// </summary>
    public static void Blit(Texture? source, RenderTexture? target, Material? material = null, int pass = -1)
    {
        if (!Device.IsOpen) return;
        // A destroyed target must not be treated as null, which would mean the screen.
        var place = ReferenceEquals(target, null) ? Place ?? new(ScreenPicture.Texture) : new(target);
        if (source && ReferenceEquals(source, place.Target))
        {
            // A texture can't be read while it is drawn into.
            var copy = RenderTexture.GetTemporary(place.Target.Width, place.Target.Height, 0, place.Target.Format);
            Draw(source, new(copy), null, 0);
            Draw(copy, place, material, pass);
            RenderTexture.ReleaseTemporary(copy);
        }
        else Draw(source, place, material, pass);
    }

    /// <summary>A blit into a part of a texture.</summary>
    internal static void Draw(Texture? source, in DrawPlace place, Material? material, int pass)
    {
        var before = Device.Context;
        try
        {
            Device.SetPlace(place);
            s_source.SetTexture(s_mainTexture, source);
            if (!material || (pass >= 0 && !material.Shader.HasPass(pass))) Draw(DefaultMaterials.Copy, 0);
            else if (pass >= 0) Draw(material, pass);
            else foreach (var each in material.Shader.Passes) Draw(material, each);
        }
        finally
        {
            s_source.SetTexture(s_mainTexture, null);
            Device.Restore(before);
        }
    }

    /// <summary>Draws the sky wherever the camera's objects have written no depth.</summary>
    internal static void DrawSky(Material material)
    {
        foreach (var pass in material.Shader.Passes) Draw(material, pass, DrawKind.Sky);
    }

    static void Draw(Material material, int pass, DrawKind kind = DrawKind.Screen)
    {
        if (!Device.Use(material, pass, kind == DrawKind.Screen ? s_source : null, kind, s_object)) return;
        if (s_noVertices is not { IsAlive: true }) s_noVertices = new(DeviceObject.Kind.VertexArray, Device.GL.GenVertexArray());
        Device.BindVertexArray(s_noVertices.Name);
        Device.GL.DrawArrays(PrimitiveType.Triangles, 0, 3);
    }
}
