-- The tab "Scripts" of the scene gallery/cutscenes: figures, cutscenes and answers that are the scripts' own.

local Sound = require "Sound"

local Event = Reel.ActionClips.ActorEventType

local MEETING = "Gallery/Cutscenes/Meeting.prefab"
local SKILL = "BundleResources/Reel/Skill.prefab"

-- One blow, 45 frames long: group, track, start and length in frames, what its clip does, and the curve that it follows.
-- The tables say the same for the skills of battles.
local BLOW = {
  { "DirectorCamera", "Blur",          "0,44" },
  { "DirectorCamera", "Camera",        "0,45" },
  { "shot",           "ZoomIn",        "1,10",  "CameraSize", "2.7",           "Smooth" },
  { "shot",           "BackIn",        "1,10",  "CameraSize", "2.7",           "Smooth" },
  { "shot",           "ZoomOut",       "37,8",  "CameraSize", "3.2",           "Smooth" },
  { "shot",           "BackOut",       "37,8",  "CameraSize", "3.2",           "Smooth" },
  { "self",           "PlayAnimation", "4,36" },
  { "self",           "Move",          "12,24", "MoveOffset", "0.8,0,0",       "Lunge" },
  { "target",         "Hit",           "25,2",  "Event",      "GetHit,0,0" },
  { "target",         "Knock",         "25,10", "MoveOffset", "0.35,0,0",      "ThereAndBack" },
}

local function newBlow()
  local data, resets, tracks = KZ.KZSkillReelData(), {}, {}
  for _, row in ipairs(BLOW) do
    local group, track, frames, kind, values, curve = unpack(row, 1, 6)
    local reset = KZ.KZReelClipResetData()
    reset.TrackName, reset.ClipInOut, reset.Type, reset.Initialize, reset.Curve = track, frames, kind, values, curve
    if not resets[group] then
      resets[group], tracks[group] = KZ.KZReelClipReset(), {}
      data:AddActorClipReset(group, resets[group])
    end
    resets[group]:AddReelClipResetData(reset)
    table.insert(tracks[group], track)
  end
  for group, names in pairs(tracks) do
    data:AddActorGroupDefault(group, 0) -- all tracks off, but for these
    data:AddActorOperationTrack(group, table.concat(names, ","))
  end
  for _, curve in ipairs { "Smooth", "Lunge", "ThereAndBack" } do
    local holder = KZ.ResourcesLoad.LoadObject("BundleResources/Reel/Curve/" .. curve .. ".prefab")
    data:AddUsingAnimCurve(curve, holder:Get(KZAnimCurveComponent))
  end
  data:AddEnterAnimation("self", "Attack_Heavy")
  return data
end

-- A model that stands and breathes.
local function newFigure(name)
  local model = KZ.ResourcesLoad.LoadInstantiate("BundleResources/Character/" .. name .. ".prefab")
  local clips = KZ.KZLuaPlayableGraph("", model, model:Get(Engine.Animator), 0.2)
  clips:BindPlayableGraph(model)
  return model, clips
end

return function()
  local parts = _G_LuaView -- at once: the next view overwrites it
  local wren = newFigure "Wren"
  local toad, toadClips = newFigure "Toad"
  local isFlipped, blow = false, nil

  local function tell(text)
    if Exists(parts.Told) then parts.Told.Text = text end
  end
  local function answer(name)
    return function(event, param)
      if event == Event.CharTalk then tell(name .. ": " .. param) end
      if event == Event.GetHit then
        tell(name .. " is hit")
        toadClips:PlayAnimation("GetHit")
      end
    end
  end

  local reel = KZ.ReelAdaptor(MEETING, false, nil)
  reel:SetActorWithEvent("host", wren, answer "Wren")
  reel:SetActorWithEvent("guest", toad, answer "The toad")

  -- A figure on the right is mirrored, to show the camera the same side.
  local function put(figure, side)
    local body = figure.Transform
    body.Position = Vector3(side, 0, 0)
    body.Rotation = Quaternion.Euler(0, -110 * side, 0)
    body.LocalScale = Vector3(-side, 1, 1)
  end
  local function place()
    put(wren, isFlipped and 1 or -1)
    put(toad, isFlipped and -1 or 1)
  end

  -- So that every button works while another cutscene plays.
  local function stop()
    reel:Stop()
    reel:Rewind()
    if blow then blow:Destroy() end
    blow = nil
    place()
    tell ""
  end
  local function play(start)
    return function()
      stop()
      reel:SetFlip(isFlipped) -- the offsets are written for a host on the left
      reel:ClearTrackTag()
      reel:SetTrackTag("Shy", parts.Shy.Value)
      start(function() tell "It is over" end)
    end
  end

  local function strike()
    stop()
    blow = KZ.ReelAdaptor(SKILL, true, nil, isFlipped) -- true: it waits for a record
    blow:SetActorWithEvent("self", wren, answer "Wren")
    blow:SetActorWithEvent("target", toad, answer "The toad")
    blow:SetTrackTag("Miss", false)
    blow:SetTrackTag("Hit", true)
    for _, figure in ipairs { wren, toad } do figure:Get(Reel.ScreenBlurHelper).isOmitBlur = true end
    blow:BuildReel(newBlow())
    blow:PlayWithSection("default", function() tell "It is over" end)
    blow:SetCutsceneObject(KZ.ResourcesLoad.LoadInstantiate(SKILL))
  end

  parts.Whole.Clicked:Add(play(function(over) reel:Play(over) end))
  parts.Meet.Clicked:Add(play(function(over) reel:PlayWithSection("Meet", over) end))
  parts.Dance.Clicked:Add(play(function() reel:PlayWithSectionLoop("Dance") end))
  parts.Strike.Clicked:Add(strike)
  parts.Stop.Clicked:Add(stop)
  parts.Flip.Changed:Add(function(isOn)
    isFlipped = isOn
    stop()
  end)
  parts.Vignette.Changed:Add(function(isOn)
    local strength = isOn and 0.9 or 0.35
    KZ.PostProcessingUtils.SetVignetteModel(isOn and 0.25 or 0, 0, isOn and 0.1 or 0, 1, strength)
  end)

  -- The director's camera draws from now on.
  KZ.KZCameraManager.InitCamera()
  KZ.PostProcessingUtils.AddPostProcessingComponent()
  Sound.LoadBank("Battle")
  place()
end
