using Engine;
using KZ;
using UDA;

namespace Reel;

// Putting the render camera in place of the game's camera, and back.
public sealed partial class DirectorCamera
{
    /// <summary>The device model on which multisampling is switched off for the render camera.</summary>
    const string ModelWithoutAntiAliasing = "Xiaomi MI 8";

    /// <summary>Enables the director for good: <see cref="Disable"/> doesn't undo it.</summary>
    /// <returns>The copy of the camera that draws from now on. Null when a game camera is set, or there is nothing to copy.</returns>
    public static Camera? EnableWithCam(Camera? camera)
    {
        var copy = !gameCamera && camera ? ReplaceByCopy(camera) : null;
        Activate(matchTransform: true);
        s_rig._eEnableType = EnableType._SwitchCam;
        return copy;
    }

    /// <summary>Enables the director for the time of a camera track.</summary>
    public static void Enable()
    {
        var main = Camera.Main;
        if (!gameCamera && main && main != renderCamera)
            gameCamera = EngineUtils.GetAddComponent(main, typeof(GameCamera)) as GameCamera;
        Activate(matchMainTransformWhenActive);
        RefreshLastCamTransform();
        if (s_rig._eEnableType != EnableType._SwitchCam) s_rig._eEnableType = EnableType._CreateCam;
    }

    public static void Disable()
    {
        OnDeactivate?.Invoke();
        if (s_rig._eEnableType == EnableType._SwitchCam) return;
        if (cam && autoHandleActiveState) cam.Object.SetActive(false);
        if (cam && setMainWhenActive) cam.Object.Tag = "Untagged";
        if (gameCamera) gameCamera.Object.SetActive(true);
        s_rig.isEnabled = false;
    }

    public static void SwitchCam(Camera camera)
    {
        if (!current._pInitCam) current._pInitCam = cam;
        cam = camera;
    }

    static Camera ReplaceByCopy(Camera camera)
    {
        var replaced = Camera.Main ? Camera.Main : camera;
        var copy = SceneObject.Copy(camera, current.Transform, keepWorld: true);
        copy.Object.SetActive(true);
        if (UDeviceMgr.getInstance.deviceName == ModelWithoutAntiAliasing) copy.AntiAliasing = false;
        cam = copy;
        replaced.Object.SetActive(false);
        return copy;
    }

    static void Activate(bool matchTransform)
    {
        var render = renderCamera;
        if (!render) render = CreateRenderCamera();
        if (gameCamera) StandInFor(gameCamera, render, matchTransform);

        render.Transform.LocalPosition = Vector3.Zero;
        render.Transform.LocalRotation = Quaternion.Identity;
        if (setMainWhenActive) render.Object.Tag = Camera.MainTag;
        if (autoHandleActiveState) render.Object.SetActive(true);

        s_rig.isEnabled = true;
        s_rig.lastTargetShot = null;
        OnActivate?.Invoke();
    }

    static Camera CreateRenderCamera()
    {
        var holder = new SceneObject("Render Camera");
        holder.Transform.SetParent(current.Transform, false);
        return cam = holder.Add<Camera>();
    }

    static void StandInFor(GameCamera game, Camera render, bool matchTransform)
    {
        game.Object.SetActive(false);
        if (matchMainWhenActive && game.cam)
        {
            var lens = render.Lens;
            render.CopyFrom(game.cam);
            if (ignoreFOVChanges) render.Lens = lens;
        }
        if (!matchTransform) return;
        position = game.position;
        rotation = game.rotation;
    }
}
