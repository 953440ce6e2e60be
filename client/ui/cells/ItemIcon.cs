using Engine;

namespace KZ;

/// <summary>The pictures of what the party can own. One without a picture of its own has the default one of its kind.</summary>
static class ItemIcon
{
    const string PropDefault = "BundleResources/UI/Prop/prop_default";

    public static Sprite? Of(SDEquip? row) => Load(row?.Icon, "BundleResources/UI/EquipIcon/equip_default");

    public static Sprite? Of(SDItemProps? row) => Load(row?.Icon, PropDefault);

    public static Sprite? Of(SDDomain row) => Load(row.Icon, PropDefault);

    public static Sprite? Of(SDDomainPage row) => Load(row.Icon, PropDefault);

    static Sprite? Load(string? path, string defaultPath) => ResourcesLoad.LoadObject(path, defaultPath, typeof(Sprite)) as Sprite;
}
