using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>
/// Shows the scene from where its object stands. An enabled camera renders in every frame, a disabled one on <see cref="Render"/>.
/// </summary>
public sealed partial class Camera : Behaviour
{
    public const string MainTag = "MainCamera";

    readonly List<CommandBuffer> _buffers = [];

    /// <summary>Those with higher numbers draw later, over the others.</summary>
    [Saved] public float Depth { get; set; }

    [Saved]
    public ClearFlags ClearFlags
    {
        get;
        set
        {
            field = value;
            AnyKeepsDepth |= value == ClearFlags.Nothing;
        }
    } = ClearFlags.Sky;

    [Saved] public Color Background { get; set; } = new(0.19f, 0.3f, 0.47f, 0);

    /// <summary>The layers that it sees.</summary>
    [Saved] public LayerMask CullingMask { get; set; } = -1;

    [Saved] public bool Orthographic { get; set; }

    /// <summary>Half the height of an orthographic view.</summary>
    [Saved] public float OrthographicSize { get; set; } = 5;

    /// <summary>The view's height in degrees.</summary>
    [Saved] public float FieldOfView { get; set; } = 60;

    [Saved] public float Near { get; set; } = 0.3f;
    [Saved] public float Far { get; set; } = 1000;

    /// <summary>Which part of its target it fills: 0 to 1 from the lower left.</summary>
    [Saved] public Rect Viewport { get; set; } = new(0, 0, 1, 1);

    /// <summary>Makes the depth of opaque objects readable for the shaders of transparent ones.</summary>
    [Saved] public bool DepthTexture { get; set; }

    /// <summary>Effects get colours brighter than white.</summary>
    [Saved] public bool HDR { get; set; }

    /// <summary>Smooths the edges of its objects by multisampling, with <see cref="Quality.Samples"/> samples a pixel.</summary>
    [Saved] public bool AntiAliasing { get; set; } = true;

    /// <summary>The first enabled one whose object is tagged "MainCamera".</summary>
    public static Camera? Main
    {
        get
        {
            foreach (var camera in s_on)
                if (camera.Owner.Tag == MainTag) return camera;
            return null;
        }
    }

    /// <summary>The camera that is rendering; null outside a render.</summary>
    public static Camera? Current { get; private set; }

    /// <summary>Whether any camera of this run was set to clear nothing. Until then, nothing uses the depth left on the screen.</summary>
    internal static bool AnyKeepsDepth { get; private set; }

    /// <summary>Raised for every camera, after the callbacks of the components on its object.</summary>
    public static event Action<Camera>? BeforeCull, BeforeRender, AfterRender;

    /// <summary>Runs the buffer in every render, after the target is cleared and before anything opaque is drawn.</summary>
    public void AddCommandBuffer(CommandBuffer buffer) => _buffers.Add(buffer ?? throw new ArgumentNullException(nameof(buffer)));

    public void RemoveCommandBuffer(CommandBuffer buffer) => _buffers.Remove(buffer);

    /// <summary>
    /// Copies all settings, and the other camera's position, rotation and layer. Command buffers and the enabled state aren't copied.
    /// </summary>
    public void CopyFrom(Camera other)
    {
        RequireAlive();
        other.RequireAlive();
        Depth = other.Depth;
        ClearFlags = other.ClearFlags;
        Background = other.Background;
        CullingMask = other.CullingMask;
        DepthTexture = other.DepthTexture;
        HDR = other.HDR;
        AntiAliasing = other.AntiAliasing;
        Orthographic = other.Orthographic;
        OrthographicSize = other.OrthographicSize;
        FieldOfView = other.FieldOfView;
        Near = other.Near;
        Far = other.Far;
        Viewport = other.Viewport;
        _aspect = other._aspect;
        _view = other._view;
        _projection = other._projection;
        _target = other._target;
        _color = other._color;
        _depth = other._depth;
        _effectsFollow = other._effectsFollow;
        Transform.Position = other.Transform.Position;
        Transform.Rotation = other.Transform.Rotation;
        Object.Layer = other.Object.Layer;
    }

    internal override void OnSwitchedOn() => s_on.Add(this);
    internal override void OnSwitchedOff() => s_on.Remove(this);
}
