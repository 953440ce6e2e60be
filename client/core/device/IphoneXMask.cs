using Engine;

namespace KZ;

/// <summary>Marks where an editor would draw a notch over a canvas. In a running game it only switches itself off.</summary>
public sealed class IphoneXMask : ScriptComponent
{
    public SceneObject? mask;

    protected override void FrameStep() => Enabled = false;
}
