using Engine;

namespace KZ;

/// <summary>The tab "Weather". Its switches are wired to the effects on the camera; a ripple plays once and then needs a new one.</summary>
public sealed class WeatherPage : StagePage
{
    [Message]
    void Ripple()
    {
        var camera = Camera.Main!;
        SceneObject.DestroyNow(camera.Get<DistortionRipple>());
        camera.Object.Add<DistortionRipple>().m_StartTime = 0;
    }
}
