namespace EmojiUI;

/// <summary>Lends out meshes. They are emptied when they are returned.</summary>
static class UnitMeshInfoPool
{
    [KZ.Lasting("Holds only empty meshes")]
    static readonly ObjectPool<UnitMeshInfo> s_meshes = new(null, static mesh => mesh.Clear());

    public static UnitMeshInfo Get() => s_meshes.Get();

    public static void Release(UnitMeshInfo mesh) => s_meshes.Release(mesh);
}
