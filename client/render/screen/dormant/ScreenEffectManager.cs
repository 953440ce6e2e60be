namespace Veltra;

/// <summary>Is notified of changes that concern all effects. Nothing depends on them yet.</summary>
public static class ScreenEffectManager
{
    public static void NotifyViewportChange(ScreenRendererBase renderer) { }
}
