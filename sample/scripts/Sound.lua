-- Volumes, banks and the title's music. Sounds are identified by their keys in tables/SDSound.txt, which the host reads too.

local Rows = require "Rows"

local SAVED = -100 -- as a volume: the one that the player has saved
local SUCCESS = 1

local Sound = {}

local banks = {} -- the names of those that these scripts have loaded
local delayed -- the routine that will begin the title's music

-- The host calls this for the controls that name a key in their template. Nil for an unknown key.
function SDSound_Get(key) return Rows("SDSound")[key] end

-- To be called at the start, and whenever the player has changed a volume or a switch.
function Sound.ApplyVolumes()
  WwiseHelper.InitVolumeRtpcName("Music_Volume", "Sound_Volume")
  WwiseHelper.SetMusicVolume(KZ.Utils.IsMusicOn() and SAVED or 0)
  WwiseHelper.SetSoundVolume(KZ.Utils.IsSoundOn() and SAVED or 0, nil)
end

-- The engine counts loads; the scripts hold at most one of each bank.
function Sound.LoadBank(name)
  if not banks[name] and WwiseHelper.LoadBank(name, true) == SUCCESS then banks[name] = true end
end

function Sound.UnloadBank(name)
  if not banks[name] then return end
  banks[name] = nil
  WwiseHelper.UnloadBank(name)
end

-- Banks outlive the scripts, so the next run of them would find these still playing.
function Sound.UnloadAll()
  for name in pairs(banks) do Sound.UnloadBank(name) end
end

function Sound.Play(key)
  local row = SDSound_Get(key)
  if not row then return ScriptLog.LogError("SDSound has no row " .. tostring(key)) end
  WwiseHelper.Play(row.EventName, WwiseHelper.GetWwiseGlabal(), nil)
end

-- It runs on through the menu. An entry with music of its own stops it, and calls this again when the player comes back, optionally with a
-- pause in seconds for a jingle.
function Sound.PlayTitleMusic(pause)
  Sound.LoadBank("Title")
  if not pause then return Sound.Play("Title_BGM") end
  delayed = Routine.Start(function()
    coroutine.yield(pause)
    delayed = nil
    Sound.Play("Title_BGM")
  end)
end

function Sound.StopTitleMusic()
  if delayed then Routine.Stop(delayed) end
  delayed = nil
  if banks.Title then Sound.Play("Title_BGM_Stop") end
end

return Sound
