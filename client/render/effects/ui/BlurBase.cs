using System.Collections.Generic;
using Engine;
using Engine.Rendering;
using Engine.UI;
using Veltra.Framework;

namespace KZ;

/// <summary>
/// Blurs one element of a screen. At its start it renders the element and its children into a texture once, hides their graphics and
/// shows the texture in their place, through a shader that blurs it. While the component is off, the element is seen as it is.
/// </summary>
public abstract class BlurBase : ScriptComponent, INeedsRect
{
    /// <summary>Half of the width and height is for the element, the rest for its margin.</summary>
    const int TextureSize = 512;

    const int DepthBits = 24;

    /// <summary>
    /// Far from everything in the scene, so that the temporary camera sees only the element; and how far it sees to both sides of it.
    /// </summary>
    const float StudioDepth = -100000, StudioRange = 1000;

    /// <summary>Marks the object that shows the texture.</summary>
    sealed class Picture : ScriptComponent
    {
        [Saved] public bool isMade;

        /// <summary>In a copy of the screen, the copied element makes its own picture.</summary>
        protected override void CreateStep()
        {
            if (isMade) SceneObject.DestroyNow(Object);
        }
    }

    private protected const float RadiansPerDegree = 3.1415925f / 180;

    private protected static readonly PropertyId s_pivotPosition = "_PivotPosition", s_mipMapLevel = "_MipMapLevel";

    public Shader? shader;

    /// <summary>The screen's canvas. The element is rendered with its scale, so that texts and borders look the same.</summary>
    public SceneObject? mainCanvas;

    private protected RectTransform m_RectTransform = null!;

    /// <summary>Null until the texture is made, and after <see cref="EndBlur"/>.</summary>
    private protected RawImage? m_RawImage;

    private protected RectTransform? m_RawImageRectTransform;
    internal Material? m_Material;
    private protected RenderTexture? m_RenderTexture;

    /// <summary>Saved, so that a copy of the element knows what it has to show again.</summary>
    [Saved] List<Graphic> _hidden = [];

    protected override void CreateStep()
    {
        m_RectTransform = Get<RectTransform>()!;
        EnableComponents();
    }

    protected override void StartStep() => BeginBlur();

    // After tweens and clips, so that the texture is where the element is.
    protected override void LateStep()
    {
        if (!m_RawImage) return;
        FollowElement();
        CalculateBlur();
    }

    protected override void EnableStep() => Show(true);

    protected override void DisableStep() => Show(false);

    protected override void DestroyStep() => Release();

    public void BeginBlur()
    {
        if (m_RawImage) return;
        // Layout groups may not have placed a new element yet.
        Canvas.ForceUpdate();
        var canvas = mainCanvas ? mainCanvas.GetAbove<Canvas>(true) : null;
        var parent = m_RectTransform.Parent;
        var isOnCanvas = parent && parent.GetAbove<Canvas>(true);
        var size = m_RectTransform.Rect.Size;
        if (!shader || !canvas || !isOnCanvas || !(size.x > 0 && size.y > 0))
        {
            var missing = !shader ? "a shader" : !canvas ? "a main canvas" : !isOnCanvas ? "a canvas above its object"
                : $"an area, but is {size.x} x {size.y}";
            Log.Error($"'{GOUtil.GetAllPath(Object)}': {GetType().Name} needs {missing}; the element stays as it is");
            return;
        }
        CreateRenderTexture();
        RenderElement(canvas);
        CreateRawImage(shader);
        DisableComponents();
        // Rendering took the element out of its layout group for a moment.
        Canvas.ForceUpdate();
        FollowElement();
        InitShader();
    }

    /// <summary>Shows the element itself again, for good.</summary>
    public void EndBlur()
    {
        Show(false);
        Release();
    }

    protected virtual void CreateRenderTexture() =>
        m_RenderTexture = new(TextureSize, TextureSize, DepthBits)
        {
            Name = nameof(BlurBase),
            AutoMipMaps = true,
        };

    /// <summary>Hides what the texture shows.</summary>
    protected virtual void DisableComponents()
    {
        foreach (var graphic in GetAllBelow<Graphic>()) Hide(graphic);
    }

    protected virtual void EnableComponents()
    {
        foreach (var graphic in _hidden)
            if (graphic) graphic.Enabled = true;
        _hidden.Clear();
    }

    protected virtual void InitShader() { }

    protected virtual void CalculateBlur() { }

    private protected void Hide(Graphic? graphic)
    {
        if (!graphic || !graphic.Enabled) return;
        graphic.Enabled = false;
        _hidden.Add(graphic);
    }

    void Show(bool blurred)
    {
        if (!m_RawImage) return;
        m_RawImage.Enabled = blurred;
        if (blurred) DisableComponents();
        else EnableComponents();
    }

    /// <summary>Renders the element upright and unscaled in the middle of the texture, with a margin of half its size on each side.</summary>
    void RenderElement(Canvas screen)
    {
        var element = m_RectTransform;
        var (parent, index, rotation, scale) = (element.Parent, element.SiblingIndex, element.LocalRotation, element.LocalScale);

        var camera = new SceneObject("__BlurCamera").Add<Camera>();
        camera.Enabled = false;
        camera.Orthographic = true;
        camera.OrthographicSize = element.Rect.height;
        camera.Aspect = element.Rect.width / element.Rect.height;
        camera.Far = 2 * StudioRange;
        camera.ClearFlags = ClearFlags.Depth;
        camera.TargetTexture = m_RenderTexture;

        var canvas = new SceneObject("__BlurCanvas").Add<Canvas>();
        canvas.Space = CanvasSpace.World;
        canvas.Camera = camera;
        canvas.ScaleFactor = screen.ScaleFactor;
        canvas.ReferencePixelsPerUnit = screen.Root.ReferencePixelsPerUnit;
        // As large as the parent, so that an element that is anchored to its edges keeps its size.
        canvas.RectTransform.SizeDelta = parent is RectTransform above && above ? above.Rect.Size : default;
        canvas.RectTransform.Position = new(0, 0, StudioDepth);

        element.SetParent(canvas.RectTransform, false);
        element.LocalRotation = Quaternion.Identity;
        element.LocalScale = Vector3.One;
        camera.Transform.Position = element.ToWorldPoint(element.Rect.Center) - Vector3.Forward * StudioRange;
        // Rendered opaque, because the texture is shown with the group's opacity.
        var group = Get<CanvasGroup>();
        var alpha = group ? group.Alpha : 1;
        if (group) group.Alpha = 1;
        camera.Render();
        if (group) group.Alpha = alpha;

        element.SetParent(parent, false);
        element.SiblingIndex = index;
        element.LocalRotation = rotation;
        element.LocalScale = scale;
        SceneObject.DestroyNow(canvas.Object);
        SceneObject.DestroyNow(camera.Object);
    }

    void CreateRawImage(Shader blur)
    {
        m_Material = new(blur);
        m_RawImage = new SceneObject("__BlurRawImage") { Layer = Object.Layer }.Add<RawImage>();
        m_RawImage.Texture = m_RenderTexture;
        m_RawImage.Material = m_Material;
        m_RawImage.CatchesPointer = false;
        m_RawImage.Object.Add<LayoutElement>().IgnoresLayout = true;
        m_RawImage.Object.Add<Picture>().isMade = true;
        m_RawImageRectTransform = m_RawImage.RectTransform;
    }

    /// <summary>Keeps the texture's image right beneath the element, twice as large, turning about the same point and as opaque.</summary>
    void FollowElement()
    {
        var (image, element) = (m_RawImageRectTransform!, m_RectTransform);
        if (image.Parent != element.Parent)
        {
            image.SetParent(element.Parent, false);
            image.SiblingIndex = element.SiblingIndex;
        }
        image.AnchorMin = image.AnchorMax = element.AnchorMin + Vector2.Scale(element.AnchorMax - element.AnchorMin, element.Pivot);
        image.Pivot = element.Pivot / 2 + new Vector2(0.25f, 0.25f);
        image.SizeDelta = element.Rect.Size * 2;
        // These setters have the canvas redrawn even if nothing changes.
        if (!image.AnchoredPosition3D.Equals(element.AnchoredPosition3D)) image.AnchoredPosition3D = element.AnchoredPosition3D;
        if (!image.LocalScale.Equals(element.LocalScale)) image.LocalScale = element.LocalScale;
        if (!image.LocalRotation.Equals(element.LocalRotation)) image.LocalRotation = element.LocalRotation;

        var group = Get<CanvasGroup>();
        m_RawImage!.Color = Color.White with { a = group && group.Enabled ? group.Alpha : 1 };
    }

    void Release()
    {
        if (m_RawImage) SceneObject.DestroyNow(m_RawImage.Object);
        SceneObject.DestroyNow(m_Material);
        SceneObject.DestroyNow(m_RenderTexture);
    }
}
