using Engine;

/// <summary>Points a camera at an object in every frame.</summary>
public sealed class CameraAnimLookAt : ScriptComponent
{
    public SceneObject? go;
    public Camera? came;

    protected override void FrameStep()
    {
        if (go && came) came.Transform.LookAt(go.Transform);
    }
}
