using System;

namespace KZ;

/// <summary>
/// The status flags that the battle HUD sets on a character's bar. The bar draws only a few of them; the HUD reads the others back.
/// </summary>
[Flags]
public enum UIBarStatusType
{
    /// <summary>Nothing but the bar.</summary>
    STATUS_ONLY_HP = 1,

    /// <summary>A possible target on the actor's own side.</summary>
    STATUS_GREEN_WAIT = 1 << 1,

    /// <summary>The chosen target on the actor's own side.</summary>
    STATUS_GREEN_MARK = 1 << 2,

    /// <summary>The actor can change places with this character, which stands before it or behind it.</summary>
    STATUS_MOVE_FRONT = 1 << 3, STATUS_MOVE_BACK = 1 << 4,

    /// <summary>The acting character, and the one that acted before it.</summary>
    STATUS_SELFTURN = 1 << 5, STATUS_HIDETURN = 1 << 6,

    /// <summary>A possible target on the opposing side.</summary>
    STATUS_RED_WAIT = 1 << 7,

    STATUS_RED_SELECT = 1 << 8,

    /// <summary>The chosen target on the opposing side.</summary>
    STATUS_RED_MARK = 1 << 9,

    STATUS_SET_LEFT_SIDE = 1 << 10,

    /// <summary>The same area skill also hits the next place of that side.</summary>
    STATUS_LEFT_AOE_TAG = 1 << 11, STATUS_RIGHT_AOE_TAG = 1 << 12,

    /// <summary>Added to the two flags above when the character has the entity type of the acting one.</summary>
    STATUS_ALLIANCE = 1 << 13,

    /// <summary>The acting hero.</summary>
    STATUS_COVER_SELF = 1 << 14,

    /// <summary>The acting hero can pass.</summary>
    STATUS_SELF_PASS_TURN = 1 << 15,

    /// <summary>Hides the bar.</summary>
    STATUS_NOTHING = 1 << 30,
}
