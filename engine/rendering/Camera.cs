using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>
/// Shows the scene from where its object stands. An enabled one does so in every frame, any other one when it is asked to.
/// </summary>
public sealed partial class Camera : Behaviour
{
    readonly List<CommandBuffer> _buffers = [];

    /// <summary>Those with higher numbers draw later, over the others.</summary>
    [Saved] public float Depth { get; set; }

    [Saved] public ClearFlags ClearFlags { get; set; } = ClearFlags.Sky;
    [Saved] public Color Background { get; set; } = new(0.19f, 0.3f, 0.47f, 0);

    /// <summary>The layers that it sees.</summary>
    [Saved] public LayerMask CullingMask { get; set; } = -1;

    [Saved] public bool Orthographic { get; set; }

    /// <summary>Half the height of what a view without vanishing point shows.</summary>
    [Saved] public float OrthographicSize { get; set; } = 5;

    /// <summary>The view's height in degrees.</summary>
    [Saved] public float FieldOfView { get; set; } = 60;

    [Saved] public float Near { get; set; } = 0.3f;
    [Saved] public float Far { get; set; } = 1000;

    /// <summary>Which part of its target it fills: 0 to 1 from the lower left.</summary>
    [Saved] public Rect Viewport { get; set; } = new(0, 0, 1, 1);

    /// <summary>Lets the shaders of transparent things know how far the opaque ones lie.</summary>
    [Saved] public bool DepthTexture { get; set; }

    /// <summary>Effects get colours brighter than white.</summary>
    [Saved] public bool HDR { get; set; }

    /// <summary>Stored only.</summary>
    [Saved] public bool AntiAliasing { get; set; }

    /// <summary>The first enabled one whose object is tagged "MainCamera".</summary>
    public static Camera? Main
    {
        get
        {
            foreach (var camera in s_on)
                if (camera.Owner.Tag == "MainCamera") return camera;
            return null;
        }
    }

    /// <summary>The one that is being rendered just now.</summary>
    public static Camera? Current { get; private set; }

    /// <summary>Raised for every camera after the calls of its own object.</summary>
    public static event Action<Camera>? BeforeCull, BeforeRender, AfterRender;

    /// <summary>Runs it in every picture after the target was cleared, before anything opaque is drawn.</summary>
    public void AddCommandBuffer(CommandBuffer buffer) => _buffers.Add(buffer ?? throw new ArgumentNullException(nameof(buffer)));

    public void RemoveCommandBuffer(CommandBuffer buffer) => _buffers.Remove(buffer);

    /// <summary>Takes over all settings, and the other one's place, rotation and layer. Command buffers and whether it is switched on stay as they are.</summary>
    public void CopyFrom(Camera other)
    {
        RequireAlive();
        other.RequireAlive();
        (Depth, ClearFlags, Background, CullingMask, DepthTexture, HDR, AntiAliasing) = (other.Depth, other.ClearFlags, other.Background, other.CullingMask, other.DepthTexture, other.HDR, other.AntiAliasing);
        (Orthographic, OrthographicSize, FieldOfView, Near, Far, Viewport) = (other.Orthographic, other.OrthographicSize, other.FieldOfView, other.Near, other.Far, other.Viewport);
        (_aspect, _view, _projection, _target, _color, _depth) = (other._aspect, other._view, other._projection, other._target, other._color, other._depth);
        (Transform.Position, Transform.Rotation, Object.Layer) = (other.Transform.Position, other.Transform.Rotation, other.Object.Layer);
    }

    internal override void OnSwitchedOn() => s_on.Add(this);
    internal override void OnSwitchedOff() => s_on.Remove(this);
}
