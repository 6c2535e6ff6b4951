-- Talk with players on other machines, as far as a messaging service runs.
--
--   Talk.onChange.road = function(thread) ... end  -- whoever shows the talk hears when something is new in a thread
--   Talk.Say("road", "Hello #1#")             -- emoticons by their numbers
--
-- Threads are "road" and "guild", where everybody is, "news", which nobody answers, and one for each peer, by uid.
require("GameLogic/Common/Player")
require("GameLogic/Common/Util")
require("GameLogic/Common/Words")
Talk = Talk or {
  service = "127.0.0.1:13321",
  onChange = {}, threads = {}, people = {}, blocked = {}, peers = {}, sent = {}, company = 0,
}

local kProject, kPatience, kPause = 1, 10, 30  -- both in seconds
local kMost = 40  -- messages that a thread keeps
local groups, names = { road = 1, guild = 2 }, { "road", "guild" }
local kFaces = 16
local kLong = 300  -- characters of a message; others may send any number
local Chat, Peer, Group = 30, 1, 2  -- type and categories of messages
local CELoggedIn, CEClosed, CEFromPeer, CEFromGroup, CEKickedOut, CESentToGroup, CESentToPeer = 1220, 1221, 1223, 1224, 1225, 1226, 1227
local CEGroupPage, CEPeerPage, CESessions, CENewToken, CEReconnect = 1229, 1230, 1231, 1233, 1234
local chat = Game.Logic.Chat.ChatManager.GetInstance()
Game.Logic.Chat.ChatManager.RequestMsgCountAtTheSameTime = 20  -- pages a second; each friend has one

local function Changed(thread)
  for _, hear in pairs(Talk.onChange) do hear(thread) end
end
local function Ignore() end

-- --- Threads ----------------------------------------------------------------------------------------------------------

function Talk.Thread(thread)
  Talk.threads[thread] = Talk.threads[thread] or {}
  return Talk.threads[thread]
end

local function Cut(text, characters)
  return text:sub(1, (utf8.offset(text, characters + 1) or 0) - 1)
end

--- One's own words to a peer have no number before they are read again.
local function IsSame(known, message)
  if known.lost then
    return message.from == Player.talker and message.text == known.lost and (message.time or known.since) >= known.since
  end
  if message.mid == 0 or known.from ~= message.from then return false end
  return known.mid == message.mid or known.mid == 0 and known.from and known.text == message.text
end

--- What seemed lost is found last: the same words may have been heard before.
local function Find(all, message)
  local lost
  for i = #all, 1, -1 do  -- pages, too, begin with the newest
    if IsSame(all[i], message) then
      if not all[i].lost then return i end
      lost = lost or i
    end
  end
  return lost
end

--- In the order of their times, and of their numbers where these are the same; each once. What has no time comes last.
local function Add(thread, message)
  for key, value in pairs(message) do
    if type(value) == "string" then message[key] = Cut(value, kLong) end
  end
  local all = Talk.Thread(thread)
  local i = Find(all, message)
  if i then
    local known = table.remove(all, i)
    local time = message.time or known.time  -- the service knows it better than the phone
    for j = i, #all do  -- what came behind it without a time goes with it
      if all[j].mid == 0 and all[j].time == known.time then all[j].time = time end
    end
    known.mid, known.time = message.mid, time
    if not known.lost then message = known end
  end
  local isNew = not message.time
  message.time = message.time or all[1] and all[#all].time or 0
  message.since = message.since or message.time  -- its time may go along with that of what stands before it
  local at = #all + 1
  local function IsLater(other)
    if other.time ~= message.time then return other.time > message.time end
    if isNew and other.from ~= message.from then return false end  -- the numbers are as late as each phone's clock
    return message.mid ~= 0 and (other.mid == 0 and not isNew or other.mid > message.mid)
  end
  while at > 1 and IsLater(all[at - 1]) do at = at - 1 end
  table.insert(all, at, message)
  if #all > kMost then table.remove(all, 1) end
end

--- What others wrote, on one line and not endless, with nothing that labels take for tags.
local function Plain(text, characters)
  text = Cut(text, characters):gsub("%c+", " ")
  return ExUIRichCommon.AsPlainText(text)
end

local function AskWho(uid, person)
  return Talk.client:GetUserPublicInfo(function(infos, code)
    local name, hero, level = (infos and infos[tostring(uid)] or ""):match("^(.-)|(%d+)|(%d%d?%d?)$")
    if name then person.name, person.level = Plain(name, 40), tonumber(level) end
    if ConfHero[tonumber(hero)] then person.hero = tonumber(hero) end
    person.isAsked = false
    Changed()
  end, { uid })
end

--- Who is meant, as far as they have said: name, portrait and level. They are asked when they are first met, and each
--- time the player, or the line, comes back to the talk.
function Talk.Person(uid)
  local person = Talk.people[uid]
  if person then return person end
  person = { name = Say("Somebody"), hero = 1003, level = 1 }
  Talk.people[uid] = person
  person.isAsked = AskWho(uid, person)
  return person
end

-- --- What is said -----------------------------------------------------------------------------------------------------

--- Only emoticons and the names of heroes are more than letters: these are links.
function Talk.Show(text)
  local shown = Plain(text, kLong):gsub("#\u{200B}(%d%d?)#\u{200B}", function(face)
    return tonumber(face) <= kFaces and "#" .. face .. "#" or nil
  end)
  for _, id in ipairs(ConfHero.keys) do
    local row = ConfHero[id]
    local name = row.character_type and "" or Say(row.short_name or "")  -- monsters have no portrait to show
    if #name > 2 and shown:find(name, 1, true) then
      local word = name:find("^%w") and "%f[%w]" .. name .. "%f[%W]" or name  -- Chinese has nothing between words
      shown = shown:gsub(word, function(found) return Words.Link(Words.hero, id, found) end, 1)
    end
  end
  return shown
end

--- `about` tells the other side what belongs to the words: "picture <number of its message>", or "voice <number> <milliseconds>".
function Talk.Say(thread, text, about)
  if not Talk.isThere then return false end
  Talk.sent[#Talk.sent + 1] = { thread = thread, text = text, about = about or "" }
  if groups[thread] then
    chat:SendGroupMessage(groups[thread], Chat, text, about or "", 0, kPatience)
  else
    chat:SendMessage(thread, Chat, text, about or "", 0, kPatience)
  end
  return true
end

--- Also what oneself has said there. Each picture and voice takes two places of a page: its file, and the words that go
--- with it. On a slow line the pages of many friends take their time.
local function Read(thread)
  local ask = groups[thread] and chat.GetGroupMessage or chat.GetP2PMessage
  ask(chat, groups[thread] or thread, true, 2 * kMost, 0, 0, 0, {}, 2 * kPause)
end

--- What became of something that was said there: `arrived` is its words, or false for the first that waits.
local function Sent(thread, arrived, mid)
  for i, message in ipairs(Talk.sent) do
    if message.thread == thread and (not arrived or message.text == arrived) then
      table.remove(Talk.sent, i)
      if arrived then
        Add(thread, { from = Player.talker, text = message.text, about = message.about, mid = mid or 0 })
      else
        Add(thread, { notice = Say("Nobody heard that: {0}", Plain(message.text, kLong)), lost = message.text, mid = 0 })
        Read(thread)  -- on a slow line they may have heard it after all
      end
      return Changed(thread)
    end
  end
end

local function Hear(thread, from, mid, text, about, time)
  if Talk.blocked[from] then return end
  Add(thread, { from = from, text = text or "", about = about or "", time = time, mid = mid })
end

--- The page's head has five values, each message eight.
local function ReadPage(thread, page)
  if not page[2] then return end
  for first = 6, 5 + 8 * page[2], 8 do
    local _, from, kind, mid, text, about, time = table.unpack(page, first, first + 6)
    if kind == Chat then Hear(thread, from, mid, text, about, time) end
  end
  Changed(thread)
end

-- --- Files ------------------------------------------------------------------------------------------------------------

--- Then the words that go with the file tell the others to look, or to listen.
function Talk.SendFile(thread, words, kind, rest, ...)
  local function Arrived(mid, code)
    if code == 0 and Talk.Say(thread, words, kind .. " " .. mid .. rest) then return end
    Add(thread, { notice = Say("That did not arrive"), mid = 0 })
    Changed(thread)
  end
  local client, group = Talk.client, groups[thread]
  local send = group and client.SendGroupFile or client.SendFile
  if not send(client, Arrived, group or thread, ...) then Arrived() end  -- the line is away
end

--- Calls back with what is known of the file that a message tells of; once known, also while the line is away.
function Talk.FindFile(thread, message, found)
  if message.file then return found(message.file) end
  local mid = math.tointeger(tonumber(message.about:match("^%a+ (%d+)")))
  if not mid or not Talk.client then return end
  local to = groups[thread] or (message.from == Player.talker and thread or Player.talker)
  Talk.client:GetMessage(function(file, code)
    if code ~= 0 or not file.fileInfo or not file.fileInfo.url:find("^https?://") then return end
    message.file = file.fileInfo
    found(message.file)
  end, message.from, to, mid, groups[thread] and Group or Peer)
end

-- --- Friends and others -----------------------------------------------------------------------------------------------

--- The service keeps who is ignored. Until it has heard of it, nothing changes.
function Talk.Block(uid, block)
  local client = Talk.client
  local change = client and (block and client.AddBlacklist or client.DeleteBlacklist)
  local function Done(code)
    if code ~= 0 then return Util.Notice("That did not arrive") end
    Talk.blocked[uid] = block or nil
    if not block then  -- what was not heard meanwhile
      Read(uid)
      for thread in pairs(groups) do Read(thread) end
    end
    Changed(uid)
  end
  if not change or not change(client, Done, { uid }) then Done() end  -- the line is away
end

function Talk.Befriend(uid)
  for _, peer in ipairs(Talk.peers) do
    if peer == uid then return end
  end
  Talk.peers[#Talk.peers + 1] = uid
  Read(uid)
end
--- Whom the player has chosen stays a friend, also before either has said a word.
function Talk.Choose(uid)
  Talk.Befriend(uid)
  if Talk.client then Talk.client:AddFriends(Ignore, { uid }) end
end

--- How many others are there.
function Talk.Count()
  if not Talk.isThere then return end
  Talk.client:GetGroupMembers(function(all, code)
    if code ~= 0 then return end
    Talk.client:GetOnlineUsers(function(online, failure)
      Talk.company = failure == 0 and #online - 1 or 0
      Changed()
    end, all)
  end, groups.road)
end

function Talk.ReadNews()
  if not Talk.isThere then return end
  Talk.client:GetBroadcastChat(function(count, last, from, till, messages, code)
    for _, message in ipairs(messages or {}) do
      Add("news", { notice = message.stringMessage or "", time = message.modifiedTime, mid = message.messageId })
    end
    Changed("news")
  end, true, kMost)
end

-- --- Coming and going -------------------------------------------------------------------------------------------------

--- Says who the player is, and asks who the others are by now.
local function Greet()
  Talk.client:SetUserInfo(Ignore, Player.DisplayName() .. "|" .. Player.kFace .. "|" .. Player.level)
  for uid, person in pairs(Talk.people) do AskWho(uid, person) end
end

local function LoggedIn()
  Talk.isThere, Talk.client = true, chat:GetClient()
  local client, uid = Talk.client, Player.talker
  Greet()
  client:GetBlacklist(function(uids)
    for _, blocked in ipairs(uids or {}) do
      Talk.blocked[blocked] = true
      Talk.Befriend(blocked)  -- nowhere else can one listen to them again
    end
  end)
  client:GetFriends(function(uids)
    for _, friend in ipairs(uids or {}) do Talk.Befriend(friend) end
  end)
  for _, group in pairs(groups) do
    client:AddGroupMembers(function()
      Read(names[group])
      Talk.Count()
    end, group, { uid })
  end
  for _, peer in ipairs(Talk.peers) do Read(peer) end  -- they may have written while the line was away
  chat:GetSession(2 * kPause)
  Talk.ReadNews()
end

--- The client gives up at once when there is no service at the start, and later after a minute without it.
local function ComeBack()
  Util.Forget(Talk.awaited)
  Talk.awaited = Util.Later(kPause, function()
    if not Talk.isThere and not Talk.isElsewhere then Talk.Enter() end
  end)
end

local handlers = {
  [CELoggedIn] = LoggedIn,
  [CEClosed] = function()
    Talk.isThere = false
    ComeBack()
    Changed()
  end,
  [CEKickedOut] = function() Talk.isThere, Talk.isElsewhere = false, true Changed() end,
  [CENewToken] = function() chat:ReLogin(tostring(Player.talker)) end,
  [CEReconnect] = function(event)  -- the service may have forgotten who is where
    if not event:GetParam(0) or event:GetParam(1) ~= 0 then return end
    if Talk.isThere then LoggedIn() else chat:ReLogin() end
  end,
  [CEFromPeer] = function(event)
    local from, _, mid, text, about, time = table.unpack(event.eventParams, 1, 6)
    Talk.Befriend(from)
    Hear(from, from, mid, text, about, time)
    Changed(from)
  end,
  [CEFromGroup] = function(event)
    local from, group, _, mid, text, about, time = table.unpack(event.eventParams, 1, 7)
    local thread = names[group]
    if not thread then return end
    Hear(thread, from, mid, text, about, time)
    Changed(thread)
  end,
  [CESentToGroup] = function(event)
    local group, text, _, mid = table.unpack(event.eventParams, 1, 4)  -- without the phone's time, which may be wrong
    Sent(names[group], text, mid)
  end,
  [CESentToPeer] = function(event) Sent(event:GetParam(0), event:GetParam(1)) end,
  [CEGroupPage] = function(event) ReadPage(names[event:GetParam(0)], event.eventParams) end,
  [CEPeerPage] = function(event) ReadPage(event:GetParam(0), event.eventParams) end,
  [CESessions] = function(event)
    for i = 2 * event:GetParam(0) + 2, 2 * event:GetParam(0) + 2 * event:GetParam(2 * event:GetParam(0) + 1), 2 do
      Talk.Befriend(math.tointeger(tonumber(event:GetParam(i))))
    end
  end,
}

--- Players are known by a number that they get when they first come.
function Talk.Enter()
  if Talk.isThere then
    Greet()
    return Talk.Count()
  end
  if not Talk.hears then
    Talk.hears = true
    local events = Game.Common.Events.ClientEventManager.GetInstance()
    for id, handler in pairs(handlers) do events:RegisterEvent(id, handler) end
  end
  if Player.talker == 0 then
    Player.talker = math.random(1, 1 << 40)
    Player.Save()
  end
  Talk.isElsewhere = false
  ComeBack()
  local client, states = chat:GetClient(), com.zemo.mirl.MirlClient.ClientStatus
  if client and client.Status == states.Connecting then return end  -- on a slow line two logins may end each other
  chat:Init(Talk.service, kProject, Player.talker, tostring(Player.talker), "", "None", {}, true, kPatience)
end

--- How much the player has not seen of what others said there, or anywhere.
function Talk.Missed(thread)
  local count = 0
  if not thread then
    for each in pairs(Talk.threads) do count = count + Talk.Missed(each) end
  elseif thread ~= Talk.open then
    for _, message in ipairs(Talk.Thread(thread)) do
      local isOthers = message.from and message.from ~= Player.talker
      if isOthers and message.time > (Player.heard[thread] or 0) then count = count + 1 end
    end
  end
  return count
end

--- One looks at the thread from now on, or at none.
function Talk.Open(thread)
  local all, missed = Talk.threads[thread], thread and Talk.Missed(thread)
  Talk.open = thread
  local last = all and all[1] and all[#all].time or 0  -- 0 also for one's own words before those of others have come
  if last <= (Player.heard[thread] or 0) then return end
  Player.heard[thread] = last
  Player.Save()
  if missed > 0 then Changed(thread) end
end

return Talk
