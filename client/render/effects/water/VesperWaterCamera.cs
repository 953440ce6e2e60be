using Engine;

/// <summary>Lets the camera beside it provide the depth texture that water needs to fade out at its shore.</summary>
public sealed class VesperWaterCamera : ScriptComponent
{
    Camera? camera;

    protected override void StartStep()
    {
        camera = Get<Camera>();
        if (camera) camera.DepthTexture = true;
    }
}
