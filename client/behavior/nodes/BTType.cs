/*
 * Fixes a number for each kind of node, which the node classes return from GetBType; renumbering a
 * member would make existing records name another kind.
 */
namespace GNBehaviorTree;

/// <summary>The kinds of nodes, as tree records number them.</summary>
public enum BTType
{
    BT_default = 0,
    BT_root = 1000,
    BT_action = 1001,
    BT_composite = 1002,
    BT_sequence = 1003,
    BT_selector = 1004,
    BT_randomSelector = 1005,
    BT_parallel = 1006,
    BT_decorator = 1007,
    BT_repeater = 1008,
    BT_untilsucceed = 1009,
    BT_succeeder = 1010,
    BT_inverter = 1011,
    BT_condselector = 1012,
    BT_node = 1013,
    BT_linknode = 1014,
}
