-- What Odo the pedlar has on his back. Everything is there once.
require("GameLogic/Common/Exploration")
require("GameLogic/Common/Stage")
local JourneyShopPanel = {}

local kWolf, kSight, kLamp = 1004, 4, 2  -- a hero (ConfHero), cells, one of the goods
local kOdo = 312  -- ConfModel

--- Whether a lamp would show anything that nobody has seen.
local function IsDark(map)
  local record, seen = map:Record(), {}
  for _, id in ipairs(record.open) do seen[id] = true end
  for _, id in ipairs(map:Around(record.node, kSight)) do
    if not seen[id] then return true end
  end
  return false
end

local function Wolf() return Player.Find(kWolf) or Player.heroes[1] end
local goods = {
  { Price = function() return Player.Worth(300) end, Give = function(map) map:Record().meals = map:Record().meals + 1 end },
  { Price = function() return Player.Worth(450) end, Give = function(map) map:Open(map:Around(map:Record().node, kSight)) end },
  -- Whoever has come so far pays less for a level than at home.
  { Price = function() return Player.Price(Wolf()) * 3 // 4 end, Give = function() Player.Learn(Wolf(), 1) end },
}

function JourneyShopPanel:OnShow(map)
  self.map = map
  Stage.WhenThere(self.odo, function() self.odo:ShowAvatar(kOdo) end)
  self:ShowGoods()
end

function JourneyShopPanel:ShowGoods()
  self.coins.text = Player.Write(Player.coins)
  local left = 0
  for i, good in ipairs(goods) do
    local card, isHere = self["good" .. i], not self.map:Record().bought[i]
    card.transform:Find("Buy" .. i .. "/label").object:GetComponent(Engine.UI.Label).text = Player.Write(good.Price())
    card:SetActive(isHere)
    left = left + (isHere and 1 or 0)
  end
  self.empty:SetActive(left == 0)
end

function JourneyShopPanel:Buy(i)
  local bought = self.map:Record().bought
  if bought[i] then return end
  if i == kLamp and not IsDark(self.map) then return Util.Notice("Nothing is left in sight") end
  if not Player.Spend(goods[i].Price()) then return end
  bought[i] = true
  goods[i].Give(self.map)
  self.says.text = Say("No returns.")
  Exploration.Changed()
  self:ShowGoods()
end
for i in ipairs(goods) do
  JourneyShopPanel["OnClickBuy" .. i] = function(self) self:Buy(i) end
end

function JourneyShopPanel:OnClickLeave()
  Game.Common.GameUIManager.GetInstance():ShowPanel("journey_shop_panel", false)
end

return JourneyShopPanel
