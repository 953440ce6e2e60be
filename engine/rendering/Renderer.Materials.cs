namespace Engine;

public abstract partial class Renderer
{
    /// <summary>None until somebody sets or reads it: then the default counts.</summary>
    [Saved("materials")] Material?[]? _materials;

    private protected abstract Material Default { get; }

    /// <summary>The materials as they are. The array is a new one each time, and only setting it changes anything.</summary>
    public Material?[] SharedMaterials
    {
        get { RequireAlive(); return [.. MaterialList]; }
        set { RequireAlive(); _materials = [.. value]; }
    }

    /// <summary>The first of <see cref="SharedMaterials"/>.</summary>
    public Material? SharedMaterial
    {
        get { RequireAlive(); return MaterialList is [var first, ..] ? first : null; }
        set
        {
            RequireAlive();
            if (MaterialList.Length == 0) _materials = [value];
            else MaterialList[0] = value;
        }
    }

    /// <summary>The materials, of which this renderer has copies of its own from now on. Otherwise as <see cref="SharedMaterials"/>.</summary>
    public Material?[] Materials
    {
        get
        {
            RequireAlive();
            for (var i = 0; i < MaterialList.Length; i++) Own(i);
            return [.. MaterialList];
        }
        set => SharedMaterials = value;
    }

    /// <summary>The first of <see cref="Materials"/>.</summary>
    public Material? Material
    {
        get { RequireAlive(); return MaterialList.Length > 0 ? Own(0) : null; }
        set => SharedMaterial = value;
    }

    internal Material?[] MaterialList => _materials ??= [Default];

    /// <summary>One of the materials, from now on this renderer's own copy.</summary>
    internal Material? Own(int number)
    {
        ref var material = ref MaterialList[number];
        if (material && !ReferenceEquals(material.Owner, this)) material = new(material) { Owner = this };
        return material;
    }
}
