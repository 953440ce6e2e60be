namespace Reel.ActionClips;

/// <summary>What an operate clip does with a node.</summary>
public enum OperateOpCode { _OPCODE_NONE, _OPCODE_ENABLE, _OPCODE_DISABLE, _OPCODE_MOVE }
