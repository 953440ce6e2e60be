-- Who is playing, and their line to the game server.

local Dictionary = require "Dictionary"
local GameLink = require "Net.GameLink"
local Servers = require "Servers"

-- userId is nil until these very scripts have signed in: the SDK's agent keeps its own beyond a sign-out.
local Player = {}

function GameLink.wording(state, milliseconds)
  if milliseconds then return Dictionary.Text("_LINK_UP", milliseconds) end
  return Dictionary.Text(state == "connecting" and "_LINK_CONNECTING" or "_LINK_DOWN")
end

-- `done` gets true if it worked. The SDK doesn't tell a failure from a change of mind.
function Player.SignIn(done)
  TWSDKAgent.GetInstance():Login(function(succeeded, userId)
    if succeeded then Player.userId = userId end
    done(succeeded)
  end)
end

-- When it works, the host calls SceneManager.GotoReloginScene.
function Player.SignOut(failed)
  TWSDKCallback.onLogoutFailed = failed
  TWSDKAgent.GetInstance():Logout()
end

-- To be called whenever the user or the server has changed.
function Player.Connect()
  if Player.userId and Servers.IsOpen(Servers.Chosen()) then GameLink.open(Player.userId) else GameLink.close() end
end

return Player
