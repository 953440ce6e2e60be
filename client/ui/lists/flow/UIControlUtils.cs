using Engine;
using KZ;

namespace GameUI;

public static class UIControlUtils
{
    /// <summary>Copies a template and returns its component of that type. Null when there is no such template or component.</summary>
    public static T? Create<T>(string assetID, RectTransform? parent) where T : Component
    {
        var made = ResourcesLoad.LoadInstantiate(assetID);
        if (!made) return null;
        if (parent && made.Transform is RectTransform rect)
        {
            rect.SetParent(parent, keepWorld: false);
            rect.AnchoredPosition3D = default;
            rect.LocalRotation = Quaternion.Identity;
            rect.LocalScale = Vector3.One;
        }
        return made.Get<T>();
    }
}
