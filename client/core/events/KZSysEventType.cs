namespace KZ;

/// <summary>What can be pushed on the event bus. <see cref="None"/> never fires; a name that begins a group is only its heading.</summary>
public enum KZSysEventType
{
    None,

    CLIENT,
    CLIENT_NEW_BIN,

    HOT_UPDATE,
    HOT_UPDATE_NET_ERROR,
    HOT_UPDATE_REACTIVE,
    HOT_UPDATE_DOWNLOAD_FAIL,

    CHECK_LOGIN_AUTH,
    NOTICE_SET_BUTTON,
    NOTICE_OPEN_ONE,
    NOTICE_OPEN_TWO,

    SYS_,
    SYS_START_LAUNCHER,

    USER,
    USER_INFO_FETECHED,

    BATTLE,
    BATTLE_START,
    BATTLE_NEW_ROUND,
    BATTLE_OVER_WIN,
    BATTLE_OVER_LOSE,
    BATTLE_OVER_WILL_WIN,
    BATTLE_PLAYER_DEAD_BY_ITEM,
    BATTLE_RELIVE_HEROS,
    BATTLE_BUFF_ADD,
    BATTLE_BUFF_REMOVE,
    BATTLE_BUFF_UPDATE_LAYER,
    BATTLE_SUMMON,
    BATTLE_HUD_OP,
    BATTLE_PASS_ROUND,

    BATTLE_ITEM,
    BATTLE_ITEM_USING,
    BATTLE_RELEASE_SKILL,

    IMMEDIATE,
    All,
}
