namespace KZ;

/// <summary>Reads from an item's row which characters it can be used on.</summary>
static class ItemTargets
{
    /// <summary>The values of UseTargetType. Any other one means an item that is only thrown into the air.</summary>
    const int Friend = 1, Enemy = 2;

    /// <summary>The value of SingleOrGroup for a whole side. Any other one means a single character.</summary>
    const int Group = 2;

    /// <param name="isLeft">The player's side.</param>
    public static bool IsForSide(this SDItemProps row, bool isLeft) => row.UseTargetType == (isLeft ? Friend : Enemy);

    public static bool IsForGroup(this SDItemProps row) => row.SingleOrGroup == Group;
}
