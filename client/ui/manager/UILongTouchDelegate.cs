using Engine;

namespace KZ;

/// <summary>Called when a long press on an object begins and when it ends.</summary>
public interface UILongTouchDelegate
{
    void OnLongTouchStart(SceneObject go);
    void OnLongTouchStop(SceneObject go);
}
