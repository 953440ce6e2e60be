using System.Collections.Generic;

namespace Engine;

public sealed partial class Camera
{
    /// <summary>The enabled ones in the order in which they were enabled.</summary>
    static readonly List<Camera> s_on = [];

    static readonly List<Camera> s_due = [];
    static bool s_inFrame;

    static Camera() => Game.Ended += static () => (BeforeCull, BeforeRender, AfterRender) = (null, null, null);

    [FramePart(Phase.Cameras)]
    static void RenderAll()
    {
        if (!Device.IsOpen) return;
        Gather(s_due);
        s_inFrame = true;
        // Each may switch others off or destroy them.
        foreach (var camera in s_due)
            if (camera && camera.IsOn) camera.RenderNow();
        s_inFrame = false;
        s_due.Clear();
    }

    /// <summary>
    /// The enabled ones as they render: those with a target of their own first, then by depth. Equals keep their order, which
    /// the list's own sorting doesn't grant.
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
