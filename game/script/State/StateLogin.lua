require("State/NewState")
local panels = Game.Common.GameUIManager.GetInstance()
local events = Game.Common.Events.ClientEventManager.GetInstance()

local GELoadSceneEnd = 3

--- The picture of the door has an eye of its own.
local function OpenEye()
  local eye = Engine.Scene.Find("login/login/eye")
  if not eye then return end  -- another map that was still on its way
  TPCamera.GetInstance():SetActive(false)
  eye:GetComponent(Engine.Camera).enabled = true
end

--- A newer login screen is fetched first, and asked for again when the line breaks meanwhile.
local function AwaitDoor()
  if not StateLogin.active or panels:GetPanel("login_panel") then return end
  if not panels:IsPanelVisible("tip_download_panel") then panels:ShowPanel("login_panel", true) end
  Util.Later(3, AwaitDoor)
end

StateLogin = StateLogin or NewState {
  OnEnter = function()
    Game.Logic.StartUpManager.GetInstance():ClosePanel()
    panels:ShowPanel("login_panel", true)
    Util.Later(3, AwaitDoor)
    events:RegisterEvent(GELoadSceneEnd, OpenEye)
  end,
  OnExit = function()
    StateLogin.wasLeft = true
    panels:OpenPanel("login_panel", false)
    events:UnRegisterEvent(GELoadSceneEnd, OpenEye)
  end,
}
