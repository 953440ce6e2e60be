using Engine;

namespace KZ;

/// <summary>Lets the hours of the gallery "light-maps" pass.</summary>
public sealed class LightMapsGallery : ScriptComponent
{
    protected override void FrameStep() => DynamicWeather.instance!.TestTimeline();
}
