using Engine;

namespace KZ;

/// <summary>Hears that a finger is held on an object, and that it is lifted.</summary>
public interface UILongTouchDelegate
{
    void OnLongTouchStart(SceneObject go);
    void OnLongTouchStop(SceneObject go);
}
