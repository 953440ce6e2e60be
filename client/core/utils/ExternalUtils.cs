using Engine;

namespace KZ;

/// <summary>Lets scripts give an object a <see cref="TransferLayerPosition"/> and switch it on and off.</summary>
public static class ExternalUtils
{
    public static void AddTransferLayerPositionComponent(SceneObject go)
    {
        if (!go.Get<TransferLayerPosition>()) go.Add<TransferLayerPosition>();
    }

    public static void EnableTransferLayerPositionComponent(SceneObject go) => SetEnabled(go, true);

    public static void DisableTransferLayerPositionComponent(SceneObject go) => SetEnabled(go, false);

    static void SetEnabled(SceneObject go, bool on)
    {
        var component = go.Get<TransferLayerPosition>();
        if (component) component.SetEnabled(on);
    }
}
