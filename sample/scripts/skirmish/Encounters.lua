-- The fights that the player can choose. `battle` is a row of SDChapterBattle, `place` a template in templates/Places. The party stands from
-- the front to the back; its members are rows of SDCharacter.

local WREN, BRAM, ISA, TOLLE, OLD_MOSS = "101", "102", "103", "104", "105"

return {
  { name = "Toads", note = "_TOADS_NOTE", battle = "BT_0001", place = "Harbour", party = { BRAM, TOLLE, ISA, WREN } },
  { name = "Lights", note = "_LIGHTS_NOTE", battle = "BT_Lights", place = "Marsh", party = { BRAM, TOLLE, ISA, WREN } },
  { name = "Ambush", note = "_AMBUSH_NOTE", battle = "BT_Ambush", place = "Marsh", party = { WREN, ISA, TOLLE, BRAM } },
  { name = "Ferry", note = "_FERRY_NOTE", battle = "BT_Ferry", place = "Harbour", party = { OLD_MOSS, ISA, WREN } },
  { name = "Snuffer", note = "_SNUFFER_NOTE", battle = "BTBoss_01", place = "Shrine", party = { BRAM, TOLLE, ISA, WREN } },
}
