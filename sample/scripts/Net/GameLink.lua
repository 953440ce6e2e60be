-- The line to the game server: connects, agrees on a key, logs in, pings, and does it all again when the line is lost.
--
--   GameLink.open(userId)
--   GameLink.request(100002, {}, function(reply, why) ... end)

local Thrift = require "Veltra.Lua.Thrift.ThriftBinary"

local GameLink = { state = "" }

local AGREE_KEY, LOGIN, PING = 100900, 100001, 100010
local SERIALS = 255
-- In seconds. The pause before connecting again doubles as long as no server answers.
local PING_EVERY, PATIENCE, FIRST_PAUSE, LONGEST_PAUSE = 5, 5, 1, 30

local keeper -- the routine that keeps the line up
local line   -- one connection: its session, the callbacks by serial id, and why it ended
local delay  -- of the last ping in milliseconds, while the line is up

-- What is shown for a state. A game puts its own words here.
function GameLink.wording(state, milliseconds)
  return milliseconds and ("%s, %d ms"):format(state, milliseconds) or state
end

-- In the text "ServerState"; false while no screen has one. A screen that opens later calls this itself.
function GameLink.showState()
  local text = GameLink.state ~= "" and Engine.SceneObject.Find("ServerState")
  if not text then return false end
  text:Get(Engine.UI.Label).Text = GameLink.wording(GameLink.state, delay)
  return true
end

local function show(state, milliseconds)
  local isNew = state ~= GameLink.state
  GameLink.state, delay = state, milliseconds
  if not GameLink.showState() and isNew then print("Game server: " .. state) end
end

local function tell(done, ...)
  local ok, fault = pcall(done, ...)
  if not ok then ScriptLog.LogError(tostring(fault)) end
end

-- Only the first reason is used: a session may report its end twice.
local function finish(own, why)
  if own.ended then return end
  own.ended = why
  own.session:Disconnect()
  own.session = nil -- its listeners refer to `own`: a ring that neither collector can free
  for _, done in pairs(own.waiting) do tell(done, nil, why) end
end

local function receive(own, serial, bytes)
  local done = own.waiting[serial]
  if not done then return end
  own.waiting[serial] = nil
  local ok, reply = pcall(Thrift.decode, bytes)
  if ok then tell(done, reply) else tell(done, nil, "BadReply") end
end

local function send(own, id, body, done)
  for _ = 1, SERIALS do
    own.serial = own.serial % SERIALS + 1
    if not own.waiting[own.serial] then
      own.session.LuaThriftSender:Send(id, own.serial, Thrift.encode(body))
      own.waiting[own.serial] = done
      return
    end
  end
  done(nil, "TooManyRequests")
end

-- For the keeper: both wait, and give up when the line ends.
local function waitUntil(own, seconds, isOver)
  local deadline = Engine.Time.RealNow + seconds
  while not own.ended and not isOver() and Engine.Time.RealNow < deadline do coroutine.yield() end
end

local function ask(own, id, body)
  local answer, fault
  send(own, id, body, function(reply, why) answer, fault = reply, why end)
  waitUntil(own, PATIENCE, function() return answer or fault end)
  if not answer then finish(own, fault or "TimedOut") end
  return not own.ended and answer
end

local function connect(server, userId)
  local session = Veltra.Framework.Network.LuaThrift.LuaThriftSession()
  local own = { session = session, waiting = {}, serial = 0 }
  line = own
  session:SetUserID(userId)
  session:ListenDisconnected(function()
    if not own.ended then finish(own, own.session:GetCurErrorString()) end
  end)
  session.LuaThriftReceiver:Listen(function(_, serial, bytes) receive(own, serial, bytes) end)
  local isUp = false
  session:Connect(server.loginHost, server.loginPort, function() isUp = true end)
  waitUntil(own, math.huge, function() return isUp end) -- the session has a time limit of its own
  return own
end

-- From 2^53 on, ThriftBinary has rounded the number. NaN fails every comparison.
local function isPublicValue(value) return type(value) == "number" and value >= 0 and value < 2 ^ 53 and value % 1 == 0 end

local function logIn(own, server, userId)
  local key = ask(own, AGREE_KEY, { userId, Thrift.as("i64", own.session:GetSelfPubk()) })
  if not key then return end
  if not isPublicValue(key[1]) then return finish(own, "BadReply") end
  own.session:SetOther_pub_k(key[1])
  local login = ask(own, LOGIN, { KZ.Utils.GetUniqueDeviceID(), server.serverGroup, KZ.Utils.BundleVersion() })
  if login and login[1] then finish(own, "LoginRefused") end
end

local function never() return false end

-- Returns when the line has ended.
local function converse(server, userId)
  show("connecting")
  local own = connect(server, userId)
  if not own.ended then logIn(own, server, userId) end
  while not own.ended do
    local sent = Engine.Time.RealNow
    if ask(own, PING, {}) then
      own.isReady = true
      show("connected, key agreed", math.floor((Engine.Time.RealNow - sent) * 1000 + 0.5))
      waitUntil(own, PING_EVERY, never)
    end
  end
  return own
end

-- A routine, so that the next connection begins in a later frame and never inside a listener of the last.
local function keepUp(userId)
  local pause = FIRST_PAUSE
  while true do
    local servers = KZ.ServerListInstance.CurrentServerList
    local server = KZ.ServerListInstance.currentSelectedServerConfig or servers.Count > 0 and servers[0]
    local last = server and converse(server, userId) or { ended = "NoServer" }
    show(last.ended)
    if last.isReady then pause = FIRST_PAUSE end
    coroutine.yield(pause)
    pause = math.min(pause * 2, LONGEST_PAUSE)
  end
end

-- With the selected server, or else the first of the list.
function GameLink.open(userId)
  GameLink.close()
  keeper = Routine.Start(keepUp, userId)
end

function GameLink.close()
  if keeper then Routine.Stop(keeper) end
  if line then finish(line, "Disconnecting") end
  keeper, line, GameLink.state = nil, nil, ""
end

-- The body and the reply are structs as ThriftBinary has them. `done` is called once: with the reply, or with nil and the reason.
function GameLink.request(id, body, done)
  if line and line.isReady and not line.ended then send(line, id, body, done) else done(nil, "NotConnected") end
end

return GameLink
