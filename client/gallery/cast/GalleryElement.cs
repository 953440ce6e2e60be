namespace KZ;

/// <summary>Replaces a level element in an interaction event: effects appear at the nodes of its object.</summary>
public sealed class GalleryElement : KZBasicEntity
{
    public override KZPrefabNodeBindingComponent? GetEFBindingNode() => Get<KZPrefabNodeBindingComponent>();
}
