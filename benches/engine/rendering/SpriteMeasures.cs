/*
 * Compares a camera's work on 2,000 sprites with one streamed draw of the same quads. The
 * constructor works out each place twice, for a renderer and for four finished corners, so OneDraw
 * has nothing to find, sort or build.
 */
using System;
using Engine;
using Engine.Rendering;

namespace Bench.engine.rendering;

/// <summary>What a camera needs to find, sort and draw 2,000 sprites of one texture, beside one draw of the same quads.</summary>
public sealed class SpriteMeasures : MeasuredGame
{
    const int Count = 2000;

    readonly Camera _camera = new SceneObject().Add<Camera>();
    readonly UIVertex[] _corners;
    readonly Sprite _sprite = new(new Texture2D(32, 32), new(0, 0, 32, 32), new(0.5f, 0.5f));
    readonly Material _material;

    public SpriteMeasures() : base(Display.OffScreen)
    {
        _camera.Orthographic = true;
        _camera.OrthographicSize = 3.6f;
        _camera.ClearFlags = ClearFlags.Color;
        _camera.Transform.LocalPosition = new(0, 0, -10);
        _camera.TargetTexture = new(1280, 720, 24);
        SpriteRenderer last = null!;
        for (int i = 0; i < Count; i++)
        {
            last = new SceneObject().Add<SpriteRenderer>();
            last.Sprite = _sprite;
            // 50 columns and 40 rows. The depth is scrambled, so that the camera has something to
            // sort: numbers 0, 1 and 2 get 0, 0.19 and 0.38, and each hundred numbers use each
            // hundredth once.
            last.Transform.LocalPosition = new(i % 50 * 0.25f - 6.2f, i / 50 * 0.17f - 3.4f, i * 7919 % 100 / 100f);
        }
        // The renderers all keep the material they were made with, so the last one's serves for
        // all.
        _material = last.SharedMaterial!;
        _corners = new UIVertex[Count * 4];
        for (int i = 0; i < Count; i++)
        {
            // Has to match the renderers' formula above, or the two measures draw different quads.
            var middle = new Vector3(i % 50 * 0.25f - 6.2f, i / 50 * 0.17f - 3.4f, i * 7919 % 100 / 100f);
            // 0.16 is half of 0.32, the width of 32 pixels at 100 a unit. The corners go round
            // from the lower left by way of the upper left.
            _corners[i * 4] = new() { Position = middle + new Vector3(-0.16f, -0.16f, 0), Color = Color.White, UV = new(0, 0) };
            _corners[i * 4 + 1] = new() { Position = middle + new Vector3(-0.16f, 0.16f, 0), Color = Color.White, UV = new(0, 1) };
            _corners[i * 4 + 2] = new() { Position = middle + new Vector3(0.16f, 0.16f, 0), Color = Color.White, UV = new(1, 1) };
            _corners[i * 4 + 3] = new() { Position = middle + new Vector3(0.16f, -0.16f, 0), Color = Color.White, UV = new(1, 0) };
        }
    }

    [Measure("2,000 sprites of one texture", Peer = nameof(OneDraw), Target = 1.5, TargetBytes = 0)]
    public void Sprites()
    {
        _camera.Render();
        FinishDrawing();
    }

    public void OneDraw()
    {
        Device.SetTarget(_camera.TargetTexture!);
        Device.Clear(Color.Black, true);
        Device.Values.ViewProjection = _camera.Projection * _camera.View;
        StreamedQuads.Use(_material, _sprite.Texture, null, new());
        // The room must hold at least 8,000 corners, four a quad, or CopyTo throws.
        _corners.CopyTo(StreamedQuads.Add(Count));
        StreamedQuads.Flush();
        FinishDrawing();
    }
}
