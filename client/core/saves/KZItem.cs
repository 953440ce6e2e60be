namespace KZ;

/// <summary>A stack of items in the bag, or a piece of equipment that is worn.</summary>
public sealed class KZItem(int id, KZItem.Type type, int count, bool onBody)
{
    public enum Type
    {
        None,
        Equip,
        Prop,
        Rune,

        /// <summary>Only for queries; no item has this type.</summary>
        EquipOrProp,
    }

    public static readonly KZItem Empty = new();

    public KZItem() : this(0, Type.None, 0, false) { }

    /// <summary>The key of its row in the table of its type.</summary>
    public int ID { get; set; } = id;

    public Type eType { get; set; } = type;
    public int iCount { get; set; } = count;
    public bool bOnBody { get; set; } = onBody;

    /// <summary>Whether the table of that type has the item. Types without a table have every item.</summary>
    public static bool HasRow(Type type, int id) => type switch
    {
        Type.Equip => SDEquip.GetElement(id) is not null,
        Type.Prop => SDItemProps.GetElement(id) is not null,
        _ => true,
    };
}
