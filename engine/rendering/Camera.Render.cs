/*
 * Renders one camera, from the first callback to the finished picture. Render and the frame loop
 * both lead to RenderNow, which collects the objects between the BeforeCull and BeforeRender
 * callbacks and passes the list to Draw. Draw runs the command buffers, then draws opaque objects,
 * sky and transparent ones before the AfterRender callbacks. Since a callback may destroy the
 * camera or render another, its life is checked again and shared state is restored.
 */
using System;

namespace Engine;

public sealed partial class Camera
{
    /// <summary>Renders at once, also when the camera is disabled and while another camera renders.</summary>
    public void Render()
    {
        RequireAlive();
        if (!s_inFrame) Rendering.CanvasDrawings.Update();
        RenderNow();
    }

    void RenderNow()
    {
        if (!Device.IsOpen || !HasTarget()) return;
        // A callback may call Render on another camera, which nests inside this call, so the
        // shared state is saved here and put back in the finally block, even after the early
        // return.
        var before = Device.Context;
        var place = Graphics.Place;
        var outer = Current;
        var list = DrawList.Take();
        Graphics.Place = null;
        Current = this;
        try
        {
            Call<IBeforeCull>(Owner, static c => c.OnBeforeCull(), BeforeCull);
            if (!this) return;
            list.Collect(CullingMask, Projection * View);
            list.Announce();
            Call<IBeforeRender>(Owner, static c => c.OnBeforeRender(), BeforeRender);
            // The callbacks may have destroyed the camera or its target.
            if (this && HasTarget()) Draw(list);
        }
        catch (Exception e) { Log.Exception(e, Describe()); }
        finally
        {
            list.Return();
            Graphics.Place = place;
            Current = outer;
            Device.Restore(before);
        }
    }

    void Draw(DrawList list)
    {
        var target = PlaceOn(_target.IsMade ? _target.Texture! : ScreenPicture.Texture);
        var buffer = _color.IsMade ? PlaceOn(_color.Texture!) : target;
        if (target.IsEmpty || buffer.IsEmpty) return;
        var depth = _depth.Texture;
        // Without an assigned depth texture, the colour buffer's own depth is used if it has any,
        // otherwise the target's.
        if (!depth) depth = buffer.Target.Depth > 0 ? buffer.Target : target.Target;
        var picture = new Intermediate(this, _effectsFollow ? buffer : target, buffer, depth);
        try
        {
            picture.Begin(ClearFlags, Background);
            // Comes before the command buffers, so that they run with this camera's matrices.
            var from = SetValues();
            Graphics.Place = picture.Place;
            foreach (var commands in _buffers) commands.Run();
            Graphics.Place = null;
            list.Sort(this, from);
            if (AntiAliasing && Quality.Samples > 1 && list.HasSceneObjects) picture.BeginMultisampling(painted: _buffers.Count > 0);
            list.DrawOpaque();
            var sky = ClearFlags == ClearFlags.Sky ? Sky.MaterialFor(this) : null;
            if (sky) Graphics.DrawSky(sky);
            if (DepthTexture || picture.ReadsDepth) picture.KeepDepth();
            list.DrawTransparent();
            picture.Resolve();
            Call<IAfterRender>(Owner, static c => c.OnAfterRender(), AfterRender);
            picture.Finish();
        }
        finally { picture.Release(); }
    }

    /// <summary>Calls the components of an object, then the listeners of a static event. An exception ends only its own call.</summary>
    void Call<T>(SceneObject o, Action<T> call, Action<Camera>? all) where T : class
    {
        Call(o, call);
        // The check skips the remaining listeners once one of them has destroyed the camera.
        foreach (var listener in Delegate.EnumerateInvocationList(all))
            if (this) Guard(this, listener);
    }

    internal static void Call<T>(SceneObject o, Action<T> call) where T : class
    {
        var components = o.ComponentList;
        // IsOn is read just before each call, so a component that an earlier callback switched off
        // is skipped.
        for (var i = 0; i < components.Count; i++)
            if (components[i].IsOn && components[i] is T) Guard(components[i], call);
    }

    /// <summary>Logs an exception from a callback and restores the device's context, which the callback may have left changed.</summary>
    static void Guard<T>(Component component, Action<T> call) where T : class
    {
        var before = Device.Context;
        try { call((T)(object)component); }
        catch (Exception e)
        {
            Log.Exception(e, component.Describe());
            Device.Restore(before);
        }
    }

    /// <summary>Sets the shader values for this camera's view, and the scene's fog and ambient light.</summary>
    Viewpoint SetValues()
    {
        ref var values = ref Device.Values;
        var view = View;
        var projection = Projection;
        values.View = view;
        values.Projection = projection;
        values.ViewProjection = projection * view;
        var from = new Viewpoint(view, projection);
        values.CameraPosition = from.Position;
        values.CameraPosition.w = from.Orthographic ? 1 : 0;
        // In perspective, 1 / distance = z * depth + w for a depth from 0 to 1. Near 0.3 and Far
        // 1000 give z of about -3.332 and w of about 3.333, so depth 0 is 0.3 away and depth 1 is
        // 1000.
        values.Depths = new(Near, Far, 2 / projection.m23, (projection.m22 - 1) / projection.m23);
        RenderSettings.Describe(ref values);
        return from;
    }
}
