namespace GNBehaviorTree;

/// <summary>The keys of the table form of trees. They are stored as decimal numbers.</summary>
public enum BTAssetKey
{
    BTKEY_ROOT = 3,
    BTKEY_UNPARENT = 4,
    BTKEY_Name = 10,
    BTKEY_EditorX = 11,
    BTKEY_EditorY = 12,
    BTKEY_GUID = 13,
    BTKEY_Children = 14,
    BTKEY_END_BASE = 15,
    BTKEY_Script = 16,
    BTKEY_ScriptPath = 17,
    BTKEY_Method = 18,
    BTKEY_Param = 19,
    BTKEY_Param_Key = 20,
    BTKEY_Param_Type = 21,
    BTKEY_Param_Value = 22,
    BTKEY_Show_Key = 23,
    BTKEY_Desc = 24,
    BTKEY_END_ACTION = 25,
    BTKEY_Comp_RememberRunning = 26,
    BTKEY_Comp_Collapse = 27,
}
