-- What the host asks the player, by the number of the message, and small things that scripts share.
Util = Util or {}

local panels = Game.Common.GameUIManager.GetInstance()
local assets = Game.Common.Load.AssetManager.GetInstance()
local timers = Game.Common.Timer.TimerManager.GetInstance()
local events = Game.Common.Events.ClientEventManager.GetInstance()
local GELoadSceneStart, GELoadSceneEnd, GEStartUITips = 2, 3, 804

--- Calls once, some seconds from now. Util.Forget takes what it returns.
function Util.Later(seconds, action)
  return timers:AddTimerTask(seconds, seconds, nil, nil, action, nil)
end
function Util.Forget(timer)
  if timer then timers:RemoveTimerTask(timer) end
end

local justDone = {}
--- Whether the same was done in the last `seconds`, or in the last half of one: the second click of two would undo or
--- repeat it.
function Util.IsDoubled(deed, seconds)
  if justDone[deed] then return true end
  justDone[deed] = Util.Later(seconds or 0.5, function() justDone[deed] = nil end)
  return false
end

local kMoment = 0.8  -- seconds in which taps are still meant for what was played
--- A result opens under fingers that still play. Its panel says so when it shows, and may name fewer seconds.
function Util.OpenResult(seconds)
  Util.IsDoubled("result", seconds or kMoment)
end
--- What a button of a result does, once somebody can have read it.
function Util.Way(Go)
  return function(panel)
    if not Util.IsDoubled("result") then Go(panel) end
  end
end

--- Whether nothing is seen of a text. Chinese keyboards have a wide blank.
function Util.IsBlank(text)
  return not text:gsub("\u{3000}", ""):find("%S")
end

--- How labels write numbers from 1000 on, if their `formatNumType` is not "Normal".
function Util.FormatNumber(text)
  return Player.Write(tonumber(text))
end

--- Shows a panel without which nobody gets on in that state of the game. It may have to be fetched first, and is asked
--- for again when the line breaks meanwhile. The one that is here serves when a newer one does not come.
function Util.ShowSurely(name, state)
  local path = "UI/Panel/" .. name
  local function Show()
    assets:LoadAsync(path, function(_, panel)
      if panel then return end
      assets:UnloadBundle(path)  -- forgets that it could not be had
      assets:Load(path)
    end)
    panels:ShowPanel(name, true)
  end
  local function AskAgain()
    if not state.active or panels:GetPanel(name) then return end
    if not panels:IsPanelVisible("tip_download_panel") then Show() end
    Util.Later(3, AskAgain)
  end
  Show()
  Util.Later(3, AskAgain)
end

--- A component of something below an object, by its path.
function Util.Part(thing, path, class)
  return thing.transform:Find(path).object:GetComponent(class)
end
--- The items of a list get their entries.
function Util.Fill(list, entries)
  list:Clear()
  list:AddItem(#entries)
  for i, entry in ipairs(entries) do list:LuaChangeItem(i - 1, entry) end
end
--- They show what has changed.
function Util.Refresh(list)
  for index = list:GetMinInstanceIndex(), list:GetMaxInstanceIndex() do list:ChangeItem(index) end
end

--- Sounds like a button: for what a finger touches in a scene or a text.
function Util.Click()
  Game.Common.Sound.SoundManager.GetInstance():PlaySound("button")
end

local kRead = 2.2  -- seconds, as message_panel.lua has them
--- A line with a picture, and perhaps how many there are of it. The next one waits until it is gone, so without a number
--- the same words come once as long as they can be read.
function Util.Tell(words, icon, number)
  if not number and Util.IsDoubled(words, kRead) then return end
  Game.Common.Message.MessageCodeManager.GetInstance():ShowMessage(Say(words), { icon = icon }, number)
end
--- A line that floats up: Util.Notice("{0} shells", 90). Without values, it also comes once.
function Util.Notice(words, ...)
  if select("#", ...) == 0 and Util.IsDoubled(words, kRead) then return end
  local user = Game.Common.EMessageCodeChannel.Mcc_UserMsg
  Game.Common.Message.MessageCodeManager.GetInstance():ShowCustomMessage(user, Say(words, ...))
end

local waiting = {}  -- by what they are about; false while one can be read and none follows
--- For notices that may come faster than one can read: calls `tell` at once, or as soon as the last one about the same is
--- gone. Then only the latest still counts.
function Util.TellLatest(about, tell)
  if waiting[about] ~= nil then
    waiting[about] = tell
    return
  end
  waiting[about] = false
  tell()
  Util.Later(kRead, function()
    local latest = waiting[about]
    waiting[about] = nil
    if latest then Util.TellLatest(about, latest) end
  end)
end

--- Shows a question. Without an answer for "no" there is one button.
function Util.Ask(question, onSure, onCancel)
  Util.Withdraw()
  panels:OpenPanel("tip_prompt_panel", true, "", "", question, onSure, onCancel)
end
--- Asks whether to take something at its price.
function Util.Offer(title, words, sure, onSure)
  Util.Ask({ title = title, text = words, sure = sure, cancel = "Not now" }, onSure, function() end)
end
--- Asks whether to leave the map that the player is on, or waits for. The question goes once another one comes.
function Util.AskHere(question, onSure)
  question.leaves = true
  Util.Ask(question, onSure, function() end)
  local maps = MapManager.GetInstance()
  Util.asked = { map = not maps.isLoading and maps.sceneId }
end
--- What AskHere has asked does not matter any more, or can wait.
function Util.Withdraw()
  if Util.asked then panels:OpenPanel("tip_prompt_panel", false) end
  Util.asked = nil
end
local function OnMap(event)
  if Util.asked and Util.asked.map ~= event:GetParam(0) then Util.Withdraw() end
end
events:RegisterEvent(GELoadSceneStart, OnMap)
events:RegisterEvent(GELoadSceneEnd, OnMap)

--- The disk may fill while somebody plays. They read it once, and again when it has been mended and fails anew.
local isRead = false
timers:AddTimerTask(1, 0, nil, function()
  if Game.Playerprefes.PlayerPrefses.canSave then
    isRead = false
  elseif not isRead and not panels:IsPanelVisible("tip_prompt_panel") then  -- an open question is answered first
    Util.Ask({
      title = "Nothing can be saved", text = "Make some room on this device, or what you win is lost when you leave.",
      sure = "Go on",
    }, function() isRead = true end)
    Util.asked = {}  -- until somebody has read it, it makes room for any question and comes back
  end
end, nil, nil)

--- On the start-up panel, the bar of what is over does not stay beside the next words.
events:RegisterEvent(GEStartUITips, function()
  local start = Game.Logic.StartUpManager.GetInstance():GetPanel()
  if not start then return end
  start:UpdateProgress(0)
  start.transform:Find("progress").object:SetActive(false)
end)

--- The installed game needs no servers: the update has nothing to do then, and says why.
local function PlayAlone(notice)
  Util.alone = notice
  Game.State.GameStateManager.GetInstance():TranslateTo("StateUpdate")
end

local questions = {
  [17] = {
    title = "There is a newer game", text = "Somebody has built a new road. This game is too old to walk on it.",
    sure = "Get it", cancel = "Leave",
  },
  [58] = {
    title = "No room left", text = "What was fetched could not be stored. Make some room and start again.",
    sure = "Leave",  -- either answer would quit
  },
  [60] = { title = "Your friend is on the way", text = "They will find nobody here.", sure = "Go on", cancel = "Stay" },
  [89] = { title = "There is a newer game", text = "This needs a newer game.", sure = "Get it", cancel = "Later" },
}
local answers = {
  [11] = function() PlayAlone("No connection. You play with what is here.") end,
  [48] = function() PlayAlone("The servers have no files for this game. You play with what is here.") end,
}

function Util.OpenSecondaryConfirmBox(id, _, onSure, onCancel)
  if answers[id] then return answers[id]() end
  local question = questions[id] or { title = "Question " .. id, text = "Go on?", sure = "Yes", cancel = "No" }
  Util.Ask(question, onSure, question.cancel and onCancel)
end
Util.OpenTopSecondaryConfirmBox = Util.OpenSecondaryConfirmBox

--- Where no panel leads back, the road does: one may have been lost with the network.
function Util.OpenEscapeConfirmBox()
  local cover = panels:GetPanel("loading_animation_panel")
  if cover and cover.object.activeSelf then return end  -- the question would go with it
  local question = { title = "Leave the game?", text = "The lamps will wait for you.", sure = "Leave", cancel = "Stay" }
  local answer = function() os.exit() end
  local isAway = IdleBattle and not StateLogin.active and not panels:IsPanelVisible("menu_panel")
  if isAway and StateBattle and StateBattle.isOver then return end  -- the result comes by itself
  if isAway and not MapManager.GetInstance().isLoading then
    question = { title = "Turn back?", text = "They will still be here tomorrow.", sure = "Turn back", cancel = "Stay" }
    answer = Fair and Fair.Leave or IdleBattle.Start  -- no game at the fair goes on without its place
    if RecordedFight and RecordedFight.IsOn() then answer = Fights.Leave end
  end
  Util.AskHere(question, answer)
end
