require("State/NewState")
require("GameLogic/Common/Outfits")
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

StateLogin = StateLogin or NewState {
  OnEnter = function()
    Outfits.DressGuests("login (copy)/guests")  -- the film behind the door has begun before anybody knew who plays
    Util.ShowSurely("login_panel", StateLogin)
    MapManager.GetInstance():PlaySceneMusic("login", "", true)
    events:RegisterEvent(GELoadSceneEnd, OpenEye)
  end,
  OnExit = function()
    StateLogin.wasLeft = true
    panels:OpenPanel("login_panel", false)
    events:UnRegisterEvent(GELoadSceneEnd, OpenEye)
  end,
}
