using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Drawing pictures onto pictures.</summary>
public static class Graphics
{
    static readonly PropertyId s_mainTexture = "_MainTex";
    static readonly PropertyBlock s_source = new();
    static readonly ObjectValues s_object = new();
    static DeviceObject? s_noVertices;

    /// <summary>Where "no target" leads instead of the screen, while a camera lets others draw into its place.</summary>
    internal static DrawPlace? Place { get; set; }

    /// <summary>For views through a mirror, where every surface runs the other way round.</summary>
    public static bool InvertCulling { get => Device.InvertCulling; set => Device.InvertCulling = value; }

    /// <summary>
    /// Draws a texture over all of another, or of the screen. The material sees it as "_MainTex", in this call only; without
    /// one it is copied. Without a number every pass takes its turn; a pass that the shader doesn't have copies.
    /// </summary>
    public static void Blit(Texture? source, RenderTexture? target, Material? material = null, int pass = -1)
    {
        if (!Device.IsOpen) return;
        // One that was destroyed must not count as none.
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

    static void Draw(Texture? source, in DrawPlace place, Material? material, int pass)
    {
        var before = Device.Context;
        try
        {
            Device.SetPlace(place);
            s_source.SetTexture(s_mainTexture, source);
            if (!material || pass >= 0 && !material.Shader.HasPass(pass)) Draw(DefaultMaterials.Copy, 0);
            else if (pass >= 0) Draw(material, pass);
            else foreach (var each in material.Shader.Passes) Draw(material, each);
        }
        finally
        {
            s_source.SetTexture(s_mainTexture, null);
            Device.Restore(before);
        }
    }

    /// <summary>Fills what the camera's objects left free.</summary>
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
