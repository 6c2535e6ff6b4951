-- At the fireside: what is said on the road, in the guild, among friends, and what is new. Talk.lua does the talking. Where there
-- is nobody to talk to, the heroes do.
require("GameLogic/Common/Talk")
require("GameLogic/Common/Voices")
local panels = Game.Common.GameUIManager.GetInstance()
local ChatPanel = {}

local kWide, kVoice = 416, 15  -- as chat_panel.lua has it; seconds of a voice message
local kSilence = 10  -- seconds
local kAbove = 40  -- units above the last words: who has gone farther is reading
local ink, white = { r = 0.18, g = 0.14, b = 0.2, a = 1 }, { r = 1, g = 1, b = 1, a = 1 }
local tabs = { [0] = "road", "guild", "friends", "news" }

function ChatPanel:OnStart()
  self.channels.onClick = function(index) self:Choose(tabs[index]) end
  self.written.value = Player.written
  if Player.written ~= "" then self.channels:SetActiveTab(Player.writtenIn) end  -- what a friend is told is not for all
  self.written.onChange:Add(function()
    Player.written, Player.writtenIn = self.written.value, self.channels.selectIndex
    Player.Save()
  end)
  self.written.onSubmit:Add(function()
    self:OnClickSend()
    self.written.isSelected = true  -- whoever types goes on
  end)
  self.onLink = function(kind, id)
    Util.Click()
    if kind == Words.hero then panels:ShowPanel("chat_hero_panel", true, "", "", id) end
    if kind == Words.voice then self:Listen(id) end
    if kind == Words.person then self:TalkTo(self.shown[id]) end
  end
  Engine.Microphone.standIn = self.hum.clip
end

function ChatPanel:OnShow()
  self:OnClose()
  ExUIRichCommon.LinkClickHandler:Add(self.onLink)
  Talk.onChange.chat = function(thread)
    self.isStale = true
    if not thread then self.isOther = true end  -- perhaps somebody has said who they are
  end
  Talk.Enter()
  self:Choose(self.tab or "road")
end
function ChatPanel:OnClose()
  self:SetSize(1)  -- a picture may just be taken
  ExUIRichCommon.LinkClickHandler:Remove(self.onLink)
  Talk.onChange.chat, Talk.open = nil, nil
  Util.Forget(self.looking)
  if self.isRecording then com.zemo.mirl.AudioRecorder.Instance:CancelInput() end
  for _, beside in ipairs { "chat_faces_panel", "chat_hero_panel" } do panels:ShowPanel(beside, false) end
end

--- Many messages at once are shown once.
function ChatPanel:Update()
  if not self.isStale then return end
  self.isStale = false
  self:ShowAll()
end

--- Among friends, first of all the list of them.
function ChatPanel:Choose(tab)
  self.tab, self.thread = tab, tab ~= "friends" and tab or nil
  if tab == "news" then Talk.ReadNews() end
  self.isStale, self.isOther, self.bottom = true, true, nil
end
function ChatPanel:TalkTo(uid)
  if not uid or uid == Player.talker then return end
  if uid < 0 then return panels:ShowPanel("chat_hero_panel", true, "", "", -uid) end
  Talk.Choose(uid)
  self.channels:SetActiveTab(2)  -- chooses the list of all
  self.thread = uid
end

-- --- What one sees ----------------------------------------------------------------------------------------------------

function ChatPanel:ShowAll()
  Talk.Open(self.thread)
  local isAlone = self:IsAlone()
  self.channels.object:SetActive(not isAlone)
  self.alone:SetActive(isAlone)
  local isList = not isAlone and self.tab == "friends" and not self.thread
  if self.isOther or isList then self:Clear() end
  local isAbove = self.bottom and self.y - self.view.transform.localPosition.y > self.bottom + kAbove
  -- These begin at their top, and stay where one has moved them; an empty list may be anywhere.
  local isFromTop = isList or isAlone and not Voices.HaveHeard()
  local isReading = isAbove or isFromTop and self.bottom and self.y > 0
  self.y, self.risen = 0, 0
  if isList then self:ShowFriends() else self:ShowThread() end
  self:ShowMissed()
  self:ShowQuiet()
  local isPeer = math.type(self.thread) == "integer"
  self.block:SetActive(isPeer)
  if isPeer then self.blockWords.text = Talk.blocked[self.thread] and Say("Listen") or Say("Ignore") end
  self.view:InvalidateBounds()
  if isReading then return self.view:MoveRelative(Engine.Vector3(0, -self.risen, 0)) end
  self.view:SetDragAmount(0, self.y > 428 and not isFromTop and 1 or 0, false)
  self.bottom = self.y - self.view.transform.localPosition.y
end

function ChatPanel:Clear()
  for i = self.messages.transform.childCount - 1, 0, -1 do self.messages.transform:GetChild(i).object:DestroyNow() end
  self.isOther, self.shown, self.lines = false, {}, {}
end

--- Whether nobody is there, and nobody has said anything before.
function ChatPanel:IsAlone()
  for _, all in pairs(Talk.threads) do
    if all[1] then return false end
  end
  return not Talk.isThere and not Talk.isElsewhere
end

--- What was there before only moves.
function ChatPanel:ShowThread()
  local old = self.lines
  self.lines = {}
  for _, message in ipairs(self:IsAlone() and Voices.Thread() or Talk.Thread(self.thread)) do
    local line, y = old[message], self.y
    if line then
      self.risen = -y - line.at.localPosition.y
    else
      line = { at = self:ShowMessage(message) }
      line.height = self.y - y
    end
    line.at.localPosition = { x = 0, y = -y, z = 0 }
    self.y = y + line.height
    self.lines[message], old[message] = line, nil
  end
  for _, line in pairs(old) do line.at.object:DestroyNow() end
end

function ChatPanel:ShowMissed()
  local missed = { Talk.Missed("road"), Talk.Missed("guild"), 0, 0 }
  for _, peer in ipairs(Talk.peers) do missed[3] = missed[3] + Talk.Missed(peer) end
  for i, count in ipairs(missed) do
    local badge = self.channels.transform:Find("channel" .. i .. "/missed").object
    badge:SetActive(count > 0)
    badge.transform:Find("count").object:GetComponent(Engine.UI.Label).text = tostring(math.min(count, 99))
  end
end

--- As long as it is quiet, it looks now and then who has come.
function ChatPanel:ShowQuiet()
  local words = ""
  Util.Forget(self.looking)
  if Talk.isElsewhere then
    words = Say("You sit at another fire now")
  elseif not Talk.isThere then
    words = Say("Nobody is there. The fire crackles.")
  elseif self.y == 0 then
    words = self.thread and Say("Nobody has said anything yet") or Say("Touch a face on the road to make a friend")
    if Talk.company == 0 then words = Say("Nobody else is there. The fire crackles.") end
    self.looking = Util.Later(kSilence, Talk.Count)
  end
  self.quiet.text = self.y == 0 and words or ""
end

function ChatPanel:Place(template, height)
  local line = Engine.Scene.Clone(template, self.messages)
  line:SetActive(true)
  line.transform.localPosition = { x = 0, y = -self.y, z = 0 }
  self.y = self.y + height
  return line.transform
end

function ChatPanel:ShowFriends()
  for _, uid in ipairs(Talk.peers) do
    self.shown[#self.shown + 1] = uid
    local missed = Talk.Missed(uid)
    local badge = missed > 0 and " (" .. missed .. ")" or ""
    self:ShowWords(self.left, uid, Words.Link(Words.person, #self.shown, Say("Talk")) .. badge, "")
  end
end

function ChatPanel:ShowMessage(message)
  if message.notice then
    local line = self:Place(self.notice, 0)
    local words = line:Find("words").object:GetComponent(Engine.UI.Label)
    words.text = message.notice
    self.y = self.y + words.height + 12
    return line
  end
  self.shown[#self.shown + 1] = message
  local text, kind = Talk.Show(message.text), message.about:match("^%a+")
  if kind == "voice" then
    local long = message.about:match("^%a+ %d+ (%d%d?%d?%d?%d?)$")  -- milliseconds
    text = Words.Link(Words.voice, #self.shown, Say("Listen ({0} s)", long and math.max(long // 1000, 1) or 0))
  end
  return self:ShowWords(message.from == Player.talker and self.right or self.left, message.from, text, kind, message)
end

--- The bubble is as large as what it says.
function ChatPanel:ShowWords(template, uid, text, kind, message)
  local isMine = template == self.right
  local line = self:Place(template, 0)
  local label = line:Find("words").object:GetComponent(NewUIRichLabel)
  label.text = text
  local width, height = math.min(label.showWidth, kWide), math.max(label.showHight, 28)
  if kind == "picture" then width, height = math.max(width, 320), height + 192 end
  local bubble = line:Find("bubble").object:GetComponent(Engine.UI.Sprite)
  bubble.width, bubble.height = math.ceil(width) + 46, math.ceil(height) + 24
  if isMine then
    local at = line:Find("words").localPosition
    line:Find("words").localPosition = { x = 766 - width - 26 - 640, y = at.y, z = 0 }
  else
    local person = uid < 0 and Voices.Person(uid) or Talk.Person(uid)
    local who, portrait = line:Find("who").object, line:Find("portrait").object
    who:GetComponent(Engine.UI.Label).text = Say("{0}, {1}", person.name, person.level)
    portrait:GetComponent(Engine.UI.Sprite).spriteName = Player.Picture({ id = person.hero, outfit = person.outfit })
    who:SetActive(not person.isAsked)
    portrait:SetActive(not person.isAsked)
    line:Find("Person").object:GetComponent(Engine.UI.Button).onClick:Add(function() self:TalkTo(uid) end)
  end
  if kind == "picture" then
    local photo = line:Find("photo").object
    photo:SetActive(true)
    Talk.FindFile(self.thread, message, function(file)
      if Engine.IsAlive(photo) then photo:GetComponent(LoadImageHelper):LoadImage(file.url) end
    end)
  end
  self.y = self.y + height + (isMine and 34 or 58)
  return line
end

-- --- What one says ----------------------------------------------------------------------------------------------------

--- Who talks to nobody is told so. The others see next what they say.
function ChatPanel:IsHeard()
  self.bottom = nil
  if self:IsAlone() then return Util.Tell("They nod. Nobody else has heard you.", Player.Picture(Player.heroes[1])) end
  if not Talk.isThere then return Util.Notice("Only the fire has heard you.") end
  if not self.thread then return Util.Notice("To whom? Touch a face.") end
  if self.thread == "news" then return Util.Notice("The news never listen.") end
  return true
end

function ChatPanel:OnClickSend()
  local words = self.written.value
  if Util.IsBlank(words) then return end
  local isSaid = self:IsHeard() and Talk.Say(self.thread, words)
  if self:IsAlone() then
    Voices.Hear(words)
    isSaid, self.isStale = true, true
  end
  if isSaid then self.written.value = "" end
end
function ChatPanel:OnClickFaces()
  panels:ShowPanel("chat_faces_panel", true, "", "", function(face)
    local words = self.written.value
    self.written.value = words .. face
    if self.written.value ~= words .. face then self.written.value = words end  -- half of one would be a number
  end)
end
function ChatPanel:OnClickPerson() end  -- each has a handler of its own
function ChatPanel:OnClickBlock()
  if math.type(self.thread) ~= "integer" or Util.IsDoubled("block") then return end
  Talk.Block(self.thread, not Talk.blocked[self.thread])
end

--- What one sees, without the talk itself. Who clicks twice sends one.
function ChatPanel:OnClickPhoto()
  local thread = self.thread
  if not self:IsHeard() or self.isTaking then return end
  self.isTaking = true
  Util.Later(1, function() self.isTaking = false end)
  self.camera = self.camera or self.messages:AddComponent(Game.Utility.ScreenShotUtil)
  local picture = Engine.Application.dataPath .. "/gallery/MyGame/MyImage.png"
  os.remove(picture)  -- when no new one can be taken or stored, nobody gets the last one
  self.camera:TakeScreenShotAndSaveImage(function() self:SetSize(0) end, function() self:SetSize(1) end, function()
    local file = io.open(picture, "rb")
    if not file then return Util.Notice("That did not arrive") end
    Talk.SendFile(thread, Say("Look!"), "picture", "", 40, file:read("a"), "view.png")
    file:close()
  end)
end

--- A size of 0 also uncovers what lies behind.
function ChatPanel:SetSize(size)
  local panel, mask = panels:GetPanel("chat_panel"), panels:GetPanel("main_mask")
  if panel then panel.transform.localScale = Engine.Vector3(size, size, size) end  -- else it is just being destroyed
  for _, part in ipairs(mask and { "picture", "shade" } or {}) do mask.transform:Find(part).object:SetActive(size > 0) end
end

--- Once to begin, once more to send it.
function ChatPanel:OnClickVoice()
  if Util.IsDoubled("voice") then return end
  local recorder, thread = com.zemo.mirl.AudioRecorder.Instance, self.thread
  if self.isRecording then return recorder:FinishInput() end  -- also from where nobody answers
  if not self:IsHeard() then return end
  recorder:Init("en", "", function() self:ShowRecording(true) end, function() self:ShowRecording(false) end, function(voice)
    Talk.SendFile(thread, Say("Listen"), "voice", " " .. voice.Duration, voice)
  end)
  recorder:StartInput(kVoice)
end
function ChatPanel:ShowRecording(isRecording)
  self.isRecording = isRecording
  self.voiceIcon.spriteName = isRecording and "pause" or "voice"
  self.voiceIcon.color = isRecording and ink or white  -- the pause is made for dark buttons
end

function ChatPanel:Listen(place)
  Talk.FindFile(self.thread, self.shown[place], function(file)
    com.zemo.mirl.MirlAudioData.Download(file, function(voice)
      if not voice then return Util.Notice("That did not arrive") end
      if not Engine.IsAlive(self.voice) then return end  -- who asked has left
      self.voice:Stop()  -- another one would begin in its middle
      self.heard = voice:ToClip()  -- a source alone does not keep it
      self.voice.clip, self.voice.volume = self.heard, PlayerPrefsEx.soundVolume
      self.voice:Play()
    end)
  end)
end

return ChatPanel
