-- Who plays, and where.
local services = Game.Logic.Service.ServiceManager.GetInstance()
local updates = Game.Logic.UpdateManager.GetInstance()
local LoginPanel = {}

local states = { "quiet", "new", "busy", "new", "closed" }

function LoginPanel:OnShow()
  local player = Game.Playerprefes.PlayerPrefses.Instance.UserName
  local server = services:GetServerInfoById(services.activeServerID)
  self.name.text = player ~= "" and player or "Mila of the Hill"
  self.server.text = server and server.serverName or "The old road"
  self.state.text = server and states[server.serverState] or "alone"
  self.notice.text = updates.logText ~= "" and updates.logText or "Version " .. updates:GetLocalVersion():ToString()
end

function LoginPanel:OnClickstart()
  Game.State.GameStateManager.GetInstance():TranslateTo("StateMain")
end

return LoginPanel
