/*
 * Draws a second view for the camera that is about to draw the surface. OnWillDraw ensures a
 * texture of the right size, renders into it with a hidden camera kept for that viewer, then hands
 * texture and matrix to the renderer through a property block, so the shared material itself is
 * not changed. StartStep must have found a renderer first, or nothing is drawn. DisableStep
 * destroys the texture and the cameras, and the next draw makes them again.
 */
using System;
using System.Collections.Generic;
using Engine;

/// <summary>
/// Gives the material of the surface beside it a picture of the scene, mirrored at the surface: "_ReflectionTex", to be read where
/// "_ProjMatrix" leads from the surface's own space without its scale.
/// </summary>
public sealed class VesperWaterReflection : ScriptComponent, IWillDraw
{
    const int WaterLayer = 4, DepthBits = 16;

    static readonly PropertyId m_TexutrePropertyID = "_ReflectionTex", m_MatrixPropertyID = "_ProjMatrix";

    /// <summary>From clip space, -1 to 1, to texture coordinates, 0 to 1.</summary>
    static readonly Matrix4x4 s_toTexture = Matrix4x4.TRS(new(0.5f, 0.5f, 0.5f), Quaternion.Identity, new(0.5f, 0.5f, 0.5f));

    /// <summary>True while a reflection renders: what it shows must not start another one.</summary>
    static bool s_InsideRendering;

    public bool m_DisablePixelLights = true;

    /// <summary>The width and height of the reflection in pixels.</summary>
    public int m_TextureSize = 256;

    /// <summary>How far the mirror's plane lies above the surface.</summary>
    public float m_ClipPlaneOffset = 0.07f;

    /// <summary>What is reflected; never the layer "Water".</summary>
    public LayerMask m_ReflectLayers = -1;

    /// <summary>
    /// Keyed by the viewer; the value is the hidden camera that draws for it. This component owns
    /// those cameras' objects and destroys them in DisableStep.
    /// </summary>
    readonly Dictionary<Camera, Camera> m_ReflectionCameras = [];
    readonly PropertyBlock m_TexutreProperty = new();
    RenderTexture? m_ReflectionTexture;
    int m_OldReflectionTextureSize;
    Renderer? m_RendererComponment;

    public void OnWillDraw()
    {
        var viewer = Camera.Current;
        // The flag is shared by all instances, so two mirrors that see each other can't call one
        // another without end.
        if (!m_RendererComponment || !viewer || s_InsideRendering) return;
        s_InsideRendering = true;
        int lights = Quality.PixelLightCount;
        try
        {
            MakeTexture();
            if (m_DisablePixelLights) Quality.PixelLightCount = 0;
            Render(ReflectionCameraOf(viewer), viewer);
            ShowReflection(m_RendererComponment, viewer);
        }
        finally
        {
            // The light count is a global setting, so it is put back even if rendering throws;
            // otherwise everything drawn later would keep the reflection's count.
            Quality.PixelLightCount = lights;
            s_InsideRendering = false;
        }
    }

    protected override void StartStep()
    {
        m_RendererComponment = Get<Renderer>();
        if (!m_RendererComponment) Enabled = false;
    }

    protected override void DisableStep()
    {
        SceneObject.DestroyNow(m_ReflectionTexture);
        m_ReflectionTexture = null;
        if (m_RendererComponment) SetReflection(m_RendererComponment, null, default);
        foreach (var camera in m_ReflectionCameras.Values)
            if (camera) SceneObject.DestroyNow(camera.Object);
        m_ReflectionCameras.Clear();
    }

    void MakeTexture()
    {
        if (m_ReflectionTexture && m_OldReflectionTextureSize == m_TextureSize) return;
        SceneObject.DestroyNow(m_ReflectionTexture);
        m_ReflectionTexture = new(m_TextureSize, m_TextureSize, DepthBits) { Name = $"__MirrorReflection{InstanceId}" };
        m_OldReflectionTextureSize = m_TextureSize;
    }

    Camera ReflectionCameraOf(Camera viewer)
    {
        // An entry whose camera has been destroyed tests as false and is replaced below.
        if (m_ReflectionCameras.TryGetValue(viewer, out var known) && known) return known;
        var made = new SceneObject($"Mirror Refl Camera id{InstanceId} for {viewer.InstanceId}");
        made.Transform.Position = Transform.Position;
        made.Transform.Rotation = Transform.Rotation;
        var camera = made.Add<Camera>();
        camera.Enabled = false;
        made.Add<Sky>();
        made.Add<LensFlareLayer>();
        m_ReflectionCameras[viewer] = camera;
        return camera;
    }

    void Render(Camera camera, Camera viewer)
    {
        camera.ClearFlags = ClearFlags.Color;
        camera.Background = viewer.Background;
        camera.Far = viewer.Far;
        camera.Near = viewer.Near;
        camera.Orthographic = viewer.Orthographic;
        camera.FieldOfView = viewer.FieldOfView;
        camera.Aspect = viewer.Aspect;
        camera.OrthographicSize = viewer.OrthographicSize;

        var (place, up) = (Transform.Position, Transform.Up);
        // For a level surface at height 2 with an offset of 0.07 the distance is -2.07, so a point
        // at height 5 lands at -5 + 4.14 = -0.86, as far below 2.07 as it was above.
        var reflection = Reflection(up, -Vector3.Dot(up, place) - m_ClipPlaneOffset);
        // Mirrors the world first, then looks at it with the viewer's eye. It must be set before
        // the projection, which needs this view to place the clip plane.
        camera.View = viewer.View * reflection;
        camera.Projection = ClippedAt(place + up * m_ClipPlaneOffset, up, camera.View, viewer.Projection);
        camera.CullingMask = m_ReflectLayers & ~(1 << WaterLayer);
        camera.TargetTexture = m_ReflectionTexture;

        var old = viewer.Transform.Position;
        var angles = viewer.Transform.EulerAngles;
        camera.Transform.Position = reflection.MultiplyPoint3x4(old);
        camera.Transform.EulerAngles = new(0, angles.y, angles.z);
        bool inverted = Graphics.InvertCulling;
        // Mirroring reverses the winding of triangles, so without this the back faces would show.
        // It toggles the value found, in case culling was inverted already.
        Graphics.InvertCulling = !inverted;
        try { camera.Render(); }
        finally { Graphics.InvertCulling = inverted; }
        camera.Transform.Position = old;
    }

    void ShowReflection(Renderer surface, Camera viewer)
    {
        // The viewer's plain matrices suffice, because mirroring leaves points on the plane where
        // they are: the reflection lies at the same screen position as the surface, apart from the
        // small offset.
        var unscaled = Matrix4x4.TRS(Transform.Position, Transform.Rotation, Vector3.One);
        SetReflection(surface, m_ReflectionTexture, s_toTexture * viewer.Projection * viewer.View * unscaled);
    }

    /// <param name="texture">Null takes the reflection away: the surface then has its material's own texture.</param>
    void SetReflection(Renderer surface, RenderTexture? texture, in Matrix4x4 matrix)
    {
        // Reads the renderer's present block first, so that other values in it survive the write.
        surface.GetBlock(m_TexutreProperty);
        m_TexutreProperty.SetTexture(m_TexutrePropertyID, texture);
        m_TexutreProperty.SetMatrix(m_MatrixPropertyID, matrix);
        surface.SetBlock(m_TexutreProperty);
    }

    /// <summary>Mirrors at the plane of all points p with normal · p + distance = 0.</summary>
    static Matrix4x4 Reflection(Vector3 normal, float distance)
    {
        var (x, y, z) = (normal.x, normal.y, normal.z);
        return new()
        {
            m00 = 1 - 2 * x * x, m01 = -2 * x * y, m02 = -2 * x * z, m03 = -2 * x * distance,
            m10 = -2 * y * x, m11 = 1 - 2 * y * y, m12 = -2 * y * z, m13 = -2 * y * distance,
            m20 = -2 * z * x, m21 = -2 * z * y, m22 = 1 - 2 * z * z, m23 = -2 * z * distance,
            m33 = 1,
        };
    }

    /// <summary>The projection with its near plane moved into the given one, so that nothing behind that is drawn.</summary>
    static Matrix4x4 ClippedAt(Vector3 place, Vector3 normal, in Matrix4x4 view, Matrix4x4 projection)
    {
        var facing = view.MultiplyVector(normal).Normalized;
        var plane = new Vector4(facing.x, facing.y, facing.z, -Vector3.Dot(view.MultiplyPoint3x4(place), facing));
        // The far corner of the view volume on the side the plane faces, taken back from clip
        // space to view space.
        var corner = projection.Inverse * new Vector4(sgn(plane.x), sgn(plane.y), 1, 1);
        // Scaled so that the corner gives 2. The new third row is this minus the fourth, so depth
        // is -w on the plane, the near limit, and 2 - 1 = 1 at the corner, which stays within the
        // far limit.
        var clip = plane * (2 / Vector4.Dot(plane, corner));
        projection.m20 = clip.x - projection.m30;
        projection.m21 = clip.y - projection.m31;
        projection.m22 = clip.z - projection.m32;
        projection.m23 = clip.w - projection.m33;
        return projection;
    }

    /// <summary>
    /// Zero stays 0, where CopySign alone would give 1 or -1: a plane square to the view then takes
    /// the middle of the far side.
    /// </summary>
    static float sgn(float value) => value == 0 ? 0 : MathF.CopySign(1, value);
}
