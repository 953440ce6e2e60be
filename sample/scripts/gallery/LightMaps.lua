-- The scene gallery/light-maps: the sky, the lantern and the light on the crates. The quay's own light is the work of its DynamicWeather.

local SECONDS = 5

local HOURS = {
  { sky = "Day", light = "CrateDay" },
  { sky = "Day", light = "CrateDay" },
  { sky = "Night", light = "CrateNight" },
  { sky = "Day", light = "CrateDay" },
  { sky = "Dusk", light = "CrateDay" },
  first = 2, -- the quay's first hour is a bright day, and it is dusk only from the second round on
}

return function()
  local hour = 1
  local lamp = Engine.SceneObject.Find("Lantern/Light")
  while Exists(lamp) do
    lamp:SetActive(HOURS[hour].sky == "Night")
    KZ.SkyBoxUtils.AddSkyBoxComponent("hours/" .. HOURS[hour].sky .. ".mat")
    KZ.LightmapUtils.SetLightmap("hours/" .. HOURS[hour].light .. ".png")
    coroutine.yield(SECONDS)
    hour = hour < #HOURS and hour + 1 or HOURS.first
  end
end
