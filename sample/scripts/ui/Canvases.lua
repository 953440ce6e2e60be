-- The scripts' two canvases: `main` for screens and dialogs, `top` for what lies over them. They last as long as the scripts.
-- Never look them up by name: in the frame of a restart the old ones are still there.

local Canvases = {}

local function make(name, order, camera)
  local object = KZ.ResourcesLoad.LoadInstantiate("Screens/Canvas.prefab")
  object.Name = name
  Engine.SceneObject.KeepAcrossScenes(object)
  local canvas = object:Get(Engine.Canvas)
  canvas.Camera, canvas.SortingOrder = camera, order
  object:Get(Engine.UI.CanvasScale).WidthOrHeight = KZ.KZGameBooterState.CanvasMatchWidthOrHeight
  return object
end

-- Above the start screen, and below its question whether to repair, which has the order 2500.
function Canvases.Make(camera)
  Canvases.main = make("UICanvas", 100, camera)
  Canvases.top = make("UITopCanvas", 200, camera)
end

-- When the scripts end, their pictures are destroyed at once but the canvases only after this frame has been drawn.
function Canvases.Hide()
  for _, canvas in ipairs { Canvases.main, Canvases.top } do
    if Exists(canvas) then canvas:SetActive(false) end
  end
end

return Canvases
