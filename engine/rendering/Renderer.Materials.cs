namespace Engine;

public abstract partial class Renderer
{
    /// <summary>Null until it is set or first read; reading fills in the default material.</summary>
    [Saved("materials")] Material?[]? _materials;

    private protected abstract Material Default { get; }

    /// <summary>The materials, shared with other renderers. Reading returns a copy of the array; assign it to change them.</summary>
    public Material?[] SharedMaterials
    {
        get
        {
            RequireAlive();
            return [.. MaterialList];
        }
        set
        {
            RequireAlive();
            _materials = [.. value];
        }
    }

    /// <summary>The first of <see cref="SharedMaterials"/>.</summary>
    public Material? SharedMaterial
    {
        get
        {
            RequireAlive();
            return MaterialList is [var first, ..] ? first : null;
        }
        set
        {
            RequireAlive();
            if (MaterialList.Length == 0) _materials = [value];
            else MaterialList[0] = value;
        }
    }

    /// <summary>Like <see cref="SharedMaterials"/>, but reading first replaces each material by a copy for this renderer alone.</summary>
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
        get
        {
            RequireAlive();
            return MaterialList.Length > 0 ? Own(0) : null;
        }
        set => SharedMaterial = value;
    }

    internal Material?[] MaterialList => _materials ??= [Default];

    /// <summary>Returns one of the materials, after replacing it by this renderer's own copy if it was shared.</summary>
    internal Material? Own(int number)
    {
        ref var material = ref MaterialList[number];
        if (material && !ReferenceEquals(material.Owner, this)) material = new(material) { Owner = this };
        return material;
    }
}
