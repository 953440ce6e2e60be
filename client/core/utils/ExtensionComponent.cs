using Engine;

namespace KZ;

/// <summary>Activates and queries the object of a component that may be null or destroyed.</summary>
public static class ExtensionComponent
{
    public static void SetActive(this Component? component, bool value)
    {
        if (component) component.Object.SetActive(value);
    }

    public static bool activeSelf(this Component? component) => component && component.Object.Active;
}
