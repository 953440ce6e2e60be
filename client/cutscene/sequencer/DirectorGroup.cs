using Engine;

namespace Reel;

/// <summary>The group of the camera. Its sections are those of the cutscene.</summary>
public sealed class DirectorGroup : CutsceneGroup
{
    public override string name { get => "★ DIRECTOR"; set { } }
    public override SceneObject? actor { get => DirectorCamera.current.Object; set { } }
}
