-- The inn has a birthday. What is tapped in the square gives something, once a day.
require("GameLogic/Common/Stage")
require("GameLogic/Common/Town")
local AnniversaryMainPanel = {}

local kScene = "Prefab/AvatarScene/anniversary"
local gifts = { cake = 300, presents = 500, wheel = 200 }  -- coins, on the first mile
local kTurn = 2.5  -- seconds: by then the wheel stands still

function AnniversaryMainPanel:OnShow()
  Stage.Enter()
  self:ShowTreats()
  self.time.text = Say("Cake every day")
  if self.square then return self:ShowSquare() end
  local assets = Game.Common.Load.AssetManager.GetInstance()
  local function Arrive(path, asset)
    if not asset or self.square or self.isGone then return end
    self.square = GameObjectEx.CreateInstance(asset, path)
    self.square:KeepAcrossLoads()
    self.square.transform.position = Engine.Vector3(0, -2000, 0)
    self.square:SetActive(false)
    if not Game.Common.GameUIManager.GetInstance():IsPanelVisible("anniversary_main_panel") then return end
    self:ShowSquare()
    if self.isWheelTouched then self:TurnWheel() end
  end
  if DownUtils.CheckIsInPack(kScene:lower()) then return Arrive(kScene, assets:Load(kScene)) end
  assets:LoadAsync(kScene, Arrive)
end
--- Instead of the town, which other stages cover by themselves.
function AnniversaryMainPanel:ShowSquare()
  self.square:SetActive(true)
  Town.Hide()
end
function AnniversaryMainPanel:OnClose()
  if self.square then self.square:SetActive(false) end
  Stage.Leave()
end
function AnniversaryMainPanel:OnDestroy()
  self.isGone = true
  if self.square then self.square:Destroy() end
end

--- What has been taken today; a new day may have begun.
function AnniversaryMainPanel:ShowTreats()
  Player.Today()
  for name in pairs(gifts) do self[name].transform:Find("done").object:SetActive(Player.treats[name] == true) end
end

--- Midnight may come while somebody looks.
function AnniversaryMainPanel:Update()
  if Player.IsNewDay() then self:ShowTreats() end
end

--- As soon as the square is there.
function AnniversaryMainPanel:TurnWheel()
  self.isWheelTouched = not self.square
  if self.square then self.square.transform:Find("Wheel/rim").object:GetComponent(Engine.Animation):Play() end
end

--- "cake", "presents" or "wheel"
function AnniversaryMainPanel:Take(name)
  if Util.IsDoubled(name) then return end
  local isLeft = Player.Treat(name)
  self:ShowTreats()
  if not isLeft then return Util.Tell("Tomorrow again", "cake") end
  local coins, moves = Player.Worth(gifts[name]), name == "presents"
  Player.oil = Player.oil + (moves and 1 or 0)
  Player.Receive(coins)
  local function Tell()
    if moves then Util.Tell("A glow-worm was in the one that moves", "oil", 1) end
    Util.Tell("The birthday pays", "coin", coins)
  end
  if name ~= "wheel" then return Tell() end
  self:TurnWheel()
  Util.Later(kTurn, Tell)
end

for name in pairs(gifts) do
  AnniversaryMainPanel["OnClick" .. name] = function(self) self:Take(name) end
end

function AnniversaryMainPanel:OnClickToast()
  Util.Tell("To the inn, and to whoever built it", "cake")
end

return AnniversaryMainPanel
