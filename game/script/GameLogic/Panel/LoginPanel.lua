-- Who plays, and where. Any name will do.
require("GameLogic/Common/Finger")
require("GameLogic/Common/Player")
local services = Game.Logic.Service.ServiceManager.GetInstance()
local updates = Game.Logic.UpdateManager.GetInstance()
local LoginPanel = {}

local states = { "quiet", "new", "busy", "new", "closed" }
local languages = { "English", "中文" }  -- by their own names
local kPatience = 15  -- seconds

function LoginPanel:OnShow()
  Game.Logic.StartUpManager.GetInstance():ClosePanel()  -- not before: the game's name stays in sight
  self.name.value = Player.host or Player.name
  self.remember.value = Player.isRemembered
  self:ShowWords()
end
function LoginPanel:ShowWords()
  local server = services:GetServerInfoById(services.activeServerID)
  self.server.text = server and server.serverName or Say("The old road")
  self.state.text = Say(server and states[server.serverState] or "alone")
  self.notice.text = updates.logText ~= "" and Say(updates.logText) or Say("Version {0}", updates:GetLocalVersion():ToString())
  self.other.text = languages[3 - Language.Chosen()]
end

--- When nobody touches anything after the start, the heroes set out by themselves. Who comes back to the door may stay.
function LoginPanel:OnStart()
  if StateLogin.wasLeft then return end
  self.patience = Util.Later(kPatience, function()
    StateLogin.isWatching = true
    self:OnClickstart()
  end)
end
function LoginPanel:Update()
  if Finger.Now() then Util.Forget(self.patience) end
end
function LoginPanel:OnClose()
  Util.Forget(self.patience)
end

function LoginPanel:Enter(name)
  Player.name, Player.isRemembered = name, self.remember.value
  StateLogin.isFirst = StateLogin.isFirst or Player.isNew  -- somebody waits for them
  Player.Save()
  Game.State.GameStateManager.GetInstance():TranslateTo("StateMain")
end

function LoginPanel:OnClickstart()
  Player.host = nil
  self:Enter(self.name.value)
end
function LoginPanel:OnClickSpeak()
  Language.Choose(3 - Language.Chosen())
  self:ShowWords()
end
function LoginPanel:OnClickguest()
  Player.host = Player.host or Player.name
  self:Enter("")
end

return LoginPanel
