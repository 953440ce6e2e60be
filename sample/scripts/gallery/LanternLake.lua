-- The scene gallery/scripts: a lake at night onto which a lantern sinks every second.

local SkyLantern = require "gallery.SkyLantern"

local FADE_IN, FADE_OUT = 0, 1 -- the template's tween presets

local LanternLake = {}

local function dropLanterns(parts)
  local lit = 0
  local function count(worth)
    lit = lit + worth
    parts.count.Text = "Lanterns lit: " .. lit
  end

  local place = 0.2
  while Exists(parts.sky) do -- checked again after each wait
    place = (place + 0.618) % 1 -- the golden ratio keeps each far from the last few
    SkyLantern.New(parts.sky, (place - 0.5) * 900, count)
    coroutine.yield(1)
  end
end

local function showSayings(parts, sayings)
  local label, group = parts.saying, parts.sayingGroup
  local function fade(preset)
    parts.tweens:TickValue(label.Object, preset, function(alpha) group.Alpha = alpha end, nil)
  end

  local number = 0
  while Exists(label) do
    number = number % #sayings + 1
    label.Text = sayings[number].Text:gsub("|", "\n")
    fade(FADE_IN)
    coroutine.yield(sayings[number].StayTime)
    if Exists(label) then fade(FADE_OUT) end
    coroutine.yield(0.7)
  end
end

local function showFigures(label, host)
  local figures = {}
  while Exists(label) do
    host:Send("ReadFigures", figures)
    label.Text = ("%d\n%d\n%d KB"):format(figures.Objects, figures.References, collectgarbage("count"))
    coroutine.yield(0.5)
  end
end

-- host is the object with the ScriptGallery component, which answers three messages.
function LanternLake.Open(host)
  local lake = KZ.ResourcesLoad.LoadInstantiate("Gallery/Scripts/LanternLake.prefab")
  local parts = _G_LuaBinder

  local buttons = {}
  function buttons.Fail()
    parts.note.Text = "The error is in the log, and all goes on."
    error("The button \"Fail\" was clicked")
  end
  function buttons.Restart()
    lake:SetActive(false) -- it is destroyed at the end of the frame, but its materials at once
    host:Send("Restart")
  end
  parts.buttons.onClickWithString = function(name) buttons[name]() end
  if not KZ.KZGameBooterState.IsFirstRun then parts.note.Text = "The scripts were started anew." end

  local sayings = {}
  host:Send("ReadSayings", sayings)

  -- Routines end with the scripts, or by themselves when their objects are gone.
  Routine.Start(dropLanterns, parts)
  Routine.Start(showSayings, parts, sayings)
  Routine.Start(showFigures, parts.figures, host)
end

return LanternLake
