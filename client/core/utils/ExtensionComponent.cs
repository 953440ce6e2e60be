using Engine;

namespace KZ;

/// <summary>Switches the object of a component that may be missing or destroyed.</summary>
public static class ExtensionComponent
{
    public static void SetActive(this Component? component, bool value)
    {
        if (component) component.Object.SetActive(value);
    }

    public static bool activeSelf(this Component? component) => component && component.Object.Active;
}
