using Engine;

namespace KZ;

/// <summary>The pictures of what can be in the bag. One without a picture of its own has the default one of its kind.</summary>
static class ItemIcon
{
    public static Sprite? Of(SDEquip? row) => Load(row?.Icon, "BundleResources/UI/EquipIcon/equip_default");

    public static Sprite? Of(SDItemProps? row) => Load(row?.Icon, "BundleResources/UI/Prop/prop_default");

    static Sprite? Load(string? path, string defaultPath) => ResourcesLoad.LoadObject(path, defaultPath, typeof(Sprite)) as Sprite;
}
