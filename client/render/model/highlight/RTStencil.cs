using System;
using System.Collections.Generic;
using Engine;

namespace KZ;

/// <summary>Draws chosen renderers into a mask texture, through a hidden camera that sees only their layer.</summary>
public sealed class RTStencil
{
    /// <summary>The renderers lie on this layer during a pass. Nothing else may use it.</summary>
    const int HighlightLayer = 30;

    const int DepthBits = 16;

    /// <summary>1 on the UI material while the mask is empty, so that its shader can skip the pixels.</summary>
    const string EmptyProperty = "_Empty";

    /// <summary>On the UI material: the corners, from 0 to 1, of the part of the screen that has to be drawn.</summary>
    const string AreaProperty = "_Area";

    /// <summary>What the renderers had before the pass, in their order.</summary>
    readonly List<int> oriLayers = [];
    readonly List<Material?[]> oriMats = [];

    Material? _stencilOutputMaterial, _stencilUIMaterial;
    RenderTexture? _stencilRT;
    Camera? _stencilCamera;
    bool _isEmpty;

    public RTStencil()
    {
        _stencilCamera = CreateCamera();
        var main = Camera.Main;
        CreateTexture(main ? main.PixelWidth : Screen.Width, main ? main.PixelHeight : Screen.Height);
    }

    public Material? StencilOutputMaterial =>
        _stencilOutputMaterial ? _stencilOutputMaterial : _stencilOutputMaterial = KZStencilManager.s_stencilOutputMaterial;

    public Material? StencilUIMaterial =>
        _stencilUIMaterial ? _stencilUIMaterial : _stencilUIMaterial = KZStencilManager.s_stencilUIMaterial;

    public RenderTexture StencilRT => _stencilRT ? _stencilRT : throw new InvalidOperationException("NO Stencil RT");

    public Camera StencilCamera => _stencilCamera ? _stencilCamera : _stencilCamera = CreateCamera();

    /// <summary>One pass. The renderers are left as they were found. With none, or without a camera, the mask is only emptied.</summary>
    public void RenderStencilBuffer(Camera? camera, List<Renderer> renderers)
    {
        if (!camera || renderers.Count == 0)
        {
            Clear();
            return;
        }
        var hidden = PrepareCamera(camera);
        try
        {
            foreach (var renderer in renderers) SwapIn(renderer);
            hidden.Render();
            PlaceOnScreen(camera.Viewport, ScreenArea(camera, renderers));
            MarkEmpty(false);
        }
        finally
        {
            Restore(renderers);
        }
    }

    /// <summary>Fills the mask with white, unless it is empty already.</summary>
    public void Clear()
    {
        if (_isEmpty || !_stencilRT) return;
        Graphics.Blit(Texture2D.White, _stencilRT);
        MarkEmpty(true);
    }

    public void Release()
    {
        if (_stencilCamera) SceneObject.Destroy(_stencilCamera.Object);
        SceneObject.DestroyNow(_stencilRT);
    }

    static Camera CreateCamera()
    {
        var camera = new SceneObject("StencilCamera") { Marks = Marks.Hidden | Marks.NeverSaved }.Add<Camera>();
        camera.Enabled = false;
        return camera;
    }

    void CreateTexture(int width, int height)
    {
        SceneObject.DestroyNow(_stencilRT);
        var format = SystemInfo.Supports(RenderTextureFormat.R8) ? RenderTextureFormat.R8 : RenderTextureFormat.Default;
        _stencilRT = new(width, height, DepthBits, format) { Name = "StencilRT" };
        if (StencilUIMaterial) StencilUIMaterial.MainTexture = _stencilRT;
        _isEmpty = false;
        Clear();
    }

    Camera PrepareCamera(Camera viewing)
    {
        var width = Math.Max(viewing.PixelWidth, 1);
        var height = Math.Max(viewing.PixelHeight, 1);
        if (StencilRT.Width != width || StencilRT.Height != height) CreateTexture(width, height);

        var hidden = StencilCamera;
        hidden.CopyFrom(viewing);
        hidden.ClearFlags = ClearFlags.Color;
        hidden.Background = Color.White;
        hidden.Viewport = new(0, 0, 1, 1);
        hidden.CullingMask = 1 << HighlightLayer;
        hidden.TargetTexture = StencilRT;
        return hidden;
    }

    /// <summary>On a pad the camera's picture lies between two bars, while the graphic covers the whole screen.</summary>
    void PlaceOnScreen(Rect viewport, Vector4 area)
    {
        if (!StencilUIMaterial) return;
        StencilUIMaterial.MainTextureScale = new(1 / viewport.width, 1 / viewport.height);
        StencilUIMaterial.MainTextureOffset = new(-viewport.x / viewport.width, -viewport.y / viewport.height);
        StencilUIMaterial.SetVector(AreaProperty, area);
    }

    /// <summary>The rectangle around the renderers' bounds; the whole screen when they reach behind the camera.</summary>
    static Vector4 ScreenArea(Camera camera, List<Renderer> renderers)
    {
        var min = new Vector3(Screen.Width, Screen.Height, 0);
        var max = Vector3.Zero;
        foreach (var renderer in renderers)
        {
            var bounds = renderer.Bounds;
            for (var corner = 0; corner < 8; corner++)
            {
                var side = new Vector3(corner & 1, corner >> 1 & 1, corner >> 2);
                var point = camera.WorldToScreen(bounds.Min + Vector3.Scale(bounds.Size, side));
                if (point.z <= 0) return new(0, 0, 1, 1);
                min = Vector3.Min(min, point);
                max = Vector3.Max(max, point);
            }
        }
        return new(min.x / Screen.Width, min.y / Screen.Height, max.x / Screen.Width, max.y / Screen.Height);
    }

    void SwapIn(Renderer renderer)
    {
        var materials = renderer.SharedMaterials;
        oriLayers.Add(renderer.Object.Layer);
        oriMats.Add(materials);
        renderer.Object.Layer = HighlightLayer;
        renderer.SharedMaterials = Array.ConvertAll(materials, _ => StencilOutputMaterial);
    }

    // Backwards, because a second renderer of one object has saved the highlight layer as its own.
    void Restore(List<Renderer> renderers)
    {
        for (var i = oriMats.Count - 1; i >= 0; i--)
        {
            var renderer = renderers[i];
            if (!renderer) continue;
            renderer.Object.Layer = oriLayers[i];
            renderer.SharedMaterials = oriMats[i];
        }
        oriLayers.Clear();
        oriMats.Clear();
    }

    void MarkEmpty(bool isEmpty)
    {
        _isEmpty = isEmpty;
        if (StencilUIMaterial) StencilUIMaterial.SetFloat(EmptyProperty, isEmpty ? 1 : 0);
    }
}
