using Engine;

namespace KZ;

/// <summary>Lets scripts change the scene's sky.</summary>
public static class SkyBoxUtils
{
    /// <summary>Without a material at the path, the scene has no sky.</summary>
    public static void AddSkyBoxComponent(string matPath) =>
        AddSkyBoxComponent(ResourcesLoad.LoadObject(matPath, typeof(Material)) as Material);

    public static void AddSkyBoxComponent(Material? mat) => RenderSettings.Sky = mat;
}
