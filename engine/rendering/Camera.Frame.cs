using System.Collections.Generic;

namespace Engine;

public sealed partial class Camera
{
    /// <summary>The enabled cameras, in the order in which they were enabled.</summary>
    static readonly List<Camera> s_on = [];

    static readonly List<Camera> s_due = [];
    static bool s_inFrame;

    static Camera() => Game.Ended += static () =>
    {
        BeforeCull = BeforeRender = AfterRender = null;
        AnyKeepsDepth = false;
    };

    [FramePart(Phase.Cameras)]
    static void RenderAll()
    {
        if (!Device.IsOpen) return;
        Gather(s_due);
        s_inFrame = true;
        // A camera's callbacks may disable or destroy later cameras.
        foreach (var camera in s_due)
            if (camera && camera.IsOn) camera.RenderNow();
        s_inFrame = false;
        s_due.Clear();
    }

    /// <summary>
    /// Lists the enabled cameras in rendering order: those with a target texture first, then by depth. An insertion sort, because the
    /// list's own sort isn't stable.
    /// </summary>
    internal static void Gather(List<Camera> cameras)
    {
        cameras.AddRange(s_on);
        for (var i = 1; i < cameras.Count; i++)
            for (var k = i; k > 0 && IsBefore(cameras[k], cameras[k - 1]); k--)
                (cameras[k], cameras[k - 1]) = (cameras[k - 1], cameras[k]);

        static bool IsBefore(Camera a, Camera b) => a._target.IsMade == b._target.IsMade ? a.Depth < b.Depth : a._target.IsMade;
    }
}
