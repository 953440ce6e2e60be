namespace Engine;

/// <summary>Lets the surface beside it reflect the scene. Nothing on its own layer is seen in it.</summary>
public sealed class Mirror : ScriptComponent, IWillDraw
{
    /// <summary>Draws the reflection on demand; keep it disabled.</summary>
    public Camera? camera;

    public void OnWillDraw()
    {
        var viewer = Camera.Current!;
        if (viewer == camera) return;
        var (width, height) = (viewer.PixelWidth, viewer.PixelHeight);
        var picture = camera!.TargetTexture;
        if (!picture || (picture.Width, picture.Height) != (width, height)) picture = new(width, height, 24);
        var place = Transform;
        camera.CopyFrom(viewer);
        camera.TargetTexture = picture;
        camera.Viewport = new(0, 0, 1, 1);
        camera.CullingMask = viewer.CullingMask & ~(1 << Object.Layer);
        camera.View = viewer.View * place.ToWorld * Matrix4x4.TRS(default, Quaternion.Identity, new(1, 1, -1)) * place.ToLocal;
        Graphics.InvertCulling = true;
        camera.Render();
        Graphics.InvertCulling = false;
        Object.Get<Renderer>()!.Material!.MainTexture = picture;
    }
}
