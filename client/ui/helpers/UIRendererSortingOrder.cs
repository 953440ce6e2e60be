using Engine;
using Engine.Rendering;

namespace KZ;

/// <summary>Changes the drawing order of all particles, canvases and meshes on and below its object.</summary>
public sealed class UIRendererSortingOrder : ScriptComponent
{
    public enum Type { Absolute, Relative }

    public Type setType = Type.Relative;
    public int sortingOrder;

    public void SetAbsoluteSortingOrder(int value) => Set(Type.Absolute, value);

    /// <summary>Adds to the orders that there are, at each call again.</summary>
    public void SetRelativeSortingOrder(int value) => Set(Type.Relative, value);

    public void UpdateSortingOrder()
    {
        foreach (var particles in GetAllBelow<ParticleRenderer>(inactive: true)) particles.SortingOrder = Changed(particles.SortingOrder);
        foreach (var canvas in GetAllBelow<Canvas>(inactive: true)) canvas.SortingOrder = Changed(canvas.SortingOrder);
        foreach (var mesh in GetAllBelow<MeshRenderer>(inactive: true)) mesh.SortingOrder = Changed(mesh.SortingOrder);
    }

    void Set(Type type, int value)
    {
        setType = type;
        sortingOrder = value;
        UpdateSortingOrder();
    }

    int Changed(int order) => setType == Type.Relative ? order + sortingOrder : sortingOrder;
}
