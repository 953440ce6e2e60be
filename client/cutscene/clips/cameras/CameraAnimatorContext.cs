using Engine;

namespace Reel.ActionClips;

/// <summary>Sits on the template of a camera rig and names its parts.</summary>
public sealed class CameraAnimatorContext : ScriptComponent
{
    /// <summary>The animated node whose moves the camera follows, and the one that it looks at.</summary>
    public SceneObject? CameraAttach, CameraTargetAttach;

    public string CameraAnimStateName = "";

    /// <summary>The clip of that state, for its length.</summary>
    public AnimationClip? CameraAnimClip;

    public Animator? CameraAnimator;

    internal bool IsComplete => CameraAttach && CameraTargetAttach && CameraAnimClip && CameraAnimator;
}
