-- The tab "Chat" of the scene gallery/widgets.
-- In a message, <t=1,lantern> is the icon ChatIcon/lantern.png, and <t=4,text=target> a link. Neither may hold a comma.

local PLAYER = "Wren"
local TALK = {
  { "Bram", "The ferry leaves at dusk. <t=1,boat> Who is coming?" },
  { "Wren", "I am! <t=1,lantern>" },
  { "Isa", "From the hill I count nine lights on the water, and one that is none of ours. Keep close to the <t=4,Willow Harbour=Willow Harbour> until the moon is up." },
  { "Tolle", "Ring twice if you need me." },
  { "Old Moss", "…" },
  { "Wren", "Somebody left a letter at the shrine. <t=1,letter> It says: <t=4,to whoever carries the first lantern into the marsh this autumn=The letter at the shrine>" },
  { "Bram", "One rule on my boat: no singing. <t=1,boat><t=1,boat>" },
  { "Isa", "The reeds move against the wind.\nThat makes three of them.\nNo, four.\nStay away from the <t=4,Reed Marsh=The Reed Marsh> tonight. <t=1,lantern>\nPlease." },
  { "Wren", "Too late." },
  { "Tolle", "<t=1,lantern><t=1,lantern><t=1,lantern> for the <t=4,Sunken Shrine=The Sunken Shrine>, as every year." },
}
local COUNT = 200

return function()
  local parts = _G_LuaView -- at once: the next view overwrites it
  local chat = parts.Chat

  local function open(link) parts.Link.Text = link end
  local function message(name, text) return { name = name, text = text, isOwn = name == PLAYER, open = open } end

  -- Each message goes in twice: as the datum of its cell, and as the text by which its height is measured.
  local function append(messages)
    local texts = {}
    for i, each in ipairs(messages) do texts[i] = each.text end
    chat:AppendData(messages, texts, false, true)
    chat:RefreshView(false)
    chat:ScrollToBottom()
  end

  local function send()
    local text = parts.Draft.Text
    if text:match("%S") then append { message(PLAYER, text) } end
    parts.Draft.Text = ""
  end

  local first = {}
  for i = 1, COUNT do
    local said = TALK[(i - 1) % #TALK + 1]
    first[i] = message(said[1], said[2])
  end
  chat:Init()
  chat:SetMaxCacheCount(COUNT)
  append(first)

  parts.Send.Clicked:Add(send)
  parts.Top.Clicked:Add(function() chat:ScrollToTop() end)
  parts.End.Clicked:Add(function() chat:ScrollToBottom() end)
  Routine.Start(function()
    while Exists(parts.Count) do
      parts.Count.Text = ("%d messages in %d cells"):format(chat:GetDataCount(), chat.scrollView.Content.ChildCount)
      coroutine.yield(0.1)
    end
  end)
end
