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
        s_due.AddRange(s_on);
        Sort();
        s_inFrame = true;
        // Each may switch others off or destroy them.
        foreach (var camera in s_due)
            if (camera && camera.IsOn) camera.RenderNow();
        s_inFrame = false;
        s_due.Clear();
    }

    /// <summary>Those with a target of their own first, then by depth. Equals keep their order, which the list's own sorting doesn't grant.</summary>
    static void Sort()
    {
        for (var i = 1; i < s_due.Count; i++)
            for (var k = i; k > 0 && IsBefore(s_due[k], s_due[k - 1]); k--)
                (s_due[k], s_due[k - 1]) = (s_due[k - 1], s_due[k]);

        static bool IsBefore(Camera a, Camera b) => a._target.IsMade == b._target.IsMade ? a.Depth < b.Depth : a._target.IsMade;
    }
}
