using System;

namespace Engine;

public sealed partial class Camera
{
    /// <summary>Draws its picture at once, also when it is switched off and while another camera draws.</summary>
    public void Render()
    {
        RequireAlive();
        if (!s_inFrame) Rendering.CanvasDrawings.Update();
        RenderNow();
    }

    void RenderNow()
    {
        if (!Device.IsOpen || !HasTarget()) return;
        var (before, place, outer, list) = (Device.Context, Graphics.Place, Current, DrawList.Take());
        (Graphics.Place, Current) = (null, this);
        try
        {
            Call<IBeforeCull>(Owner, static c => c.OnBeforeCull(), BeforeCull);
            if (!this) return;
            list.Collect(CullingMask, Projection * View);
            list.Announce();
            Call<IBeforeRender>(Owner, static c => c.OnBeforeRender(), BeforeRender);
            // Those who were called may have destroyed it.
            if (this && HasTarget()) Draw(list);
        }
        catch (Exception e) { Log.Exception(e, Describe()); }
        finally
        {
            list.Return();
            (Graphics.Place, Current) = (place, outer);
            Device.Restore(before);
        }
    }

    void Draw(DrawList list)
    {
        var place = PlaceOn(_target.IsMade ? _target.Texture! : ScreenPicture.Texture);
        var buffer = _color.IsMade ? PlaceOn(_color.Texture!) : place;
        if (place.IsEmpty || buffer.IsEmpty) return;
        var picture = new Intermediate(this, place, buffer, _depth.Texture);
        try
        {
            picture.Begin(ClearFlags, Background);
            var from = SetValues();
            Graphics.Place = picture.Place;
            foreach (var commands in _buffers) commands.Run();
            Graphics.Place = null;
            list.Sort(this, from);
            list.DrawOpaque();
            if (ClearFlags == ClearFlags.Sky && Sky.MaterialFor(this) is var sky && sky) Graphics.DrawSky(sky);
            if (DepthTexture || picture.ReadsDepth) picture.KeepDepth();
            list.DrawTransparent();
            Call<IAfterRender>(Owner, static c => c.OnAfterRender(), AfterRender);
            picture.Finish();
        }
        finally { picture.Release(); }
    }

    /// <summary>Calls the components of an object, then whoever listens for all cameras. A fault ends only the call that has it.</summary>
    void Call<T>(SceneObject o, Action<T> call, Action<Camera>? all) where T : class
    {
        Call(o, call);
        foreach (var listener in Delegate.EnumerateInvocationList(all))
            if (this) Guard(this, listener);
    }

    internal static void Call<T>(SceneObject o, Action<T> call) where T : class
    {
        var components = o.ComponentList;
        for (var i = 0; i < components.Count; i++)
            if (components[i].IsOn && components[i] is T) Guard(components[i], call);
    }

    /// <summary>Whatever a call has set for the device counts only if it ends well.</summary>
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

    /// <summary>Tells the shaders how this camera sees the scene.</summary>
    Viewpoint SetValues()
    {
        ref var values = ref Device.Values;
        var (view, projection) = (View, Projection);
        (values.View, values.Projection, values.ViewProjection) = (view, projection, projection * view);
        var from = new Viewpoint(view, projection);
        values.CameraPosition = from.Position;
        values.CameraPosition.w = from.Orthographic ? 1 : 0;
        values.Depths = new(Near, Far, 2 / projection.m23, (projection.m22 - 1) / projection.m23);
        RenderSettings.Describe(ref values);
        return from;
    }
}
