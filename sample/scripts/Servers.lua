-- The game servers that the hot update has listed, and the player's choice among them.

local Dictionary = require "Dictionary"
local Lists = require "Lists"

local ServerList = KZ.ServerListInstance

local Servers = {}

local function status(key, color) return { key = key, color = KZ.ColorUtils.HexToColor(color) } end

local BY_LOAD = { [0] = status("_SERVER_RECOMMENDED", "83E07AFF"), status("_SERVER_LIVELY", "FFCF5AFF"), status("_SERVER_CROWDED", "FF7A6AFF") }
local MAINTENANCE = status("_SERVER_MAINTENANCE", "9AA2C4FF")

function Servers.All() return Lists.ToTable(ServerList.CurrentServerList) end

function Servers.Chosen() return ServerList.currentSelectedServerConfig end

-- A server is under maintenance as long as it has a text about that.
function Servers.IsOpen(server) return (server.upholdText or "") == "" end

-- In words and as a colour.
function Servers.Status(server)
  local shown = not Servers.IsOpen(server) and MAINTENANCE or BY_LOAD[server.loginStatus] or BY_LOAD[2]
  return Dictionary.Text(shown.key), shown.color
end

function Servers.Choose(server)
  ServerList.SelectServerConfig(server)
  KZ.Utils.SetPrefString(ServerList.SELECTED_NAME_KEY, server.serverName)
end

local function firstOpen()
  local all = Servers.All()
  for _, server in ipairs(all) do
    if Servers.IsOpen(server) then return server end
  end
  return all[1]
end

-- Finds it by its name, since each hot update makes a new list of the servers.
function Servers.Recall()
  ServerList.SelectServerConfig(ServerList.GetServerByServerName(KZ.Utils.GetPrefString(ServerList.SELECTED_NAME_KEY)) or firstOpen())
end

return Servers
