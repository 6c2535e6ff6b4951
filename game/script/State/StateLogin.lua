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

--- The film behind the door has begun before anybody knew who plays.
local function Dress()
  local heroes = Engine.Scene.Find("login (copy)/guests")
  if not heroes then return end
  local guests = heroes:GetComponent(LuaBehaviour)
  guests:DelayInitLua()
  guests:CallFunction("OnEnable")
end

StateLogin = StateLogin or NewState {
  OnEnter = function()
    Dress()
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
