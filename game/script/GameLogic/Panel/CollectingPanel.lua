-- Over the shore: what has been collected, what works by itself, and what to do next.
require("GameLogic/Common/Shore")
require("GameLogic/Common/Util")
local MapPanel = require("GameLogic/Panel/MapPanel")
local CollectingPanel = MapPanel.New(Shore)

local tools = Game.Logic.CollectingGame.CollectingGameTools
local works = { "mill", "saltworks" }

local function Clock(seconds)
  return string.format("%d:%02d:%02d", seconds // 3600, seconds // 60 % 60, seconds % 60)
end

function CollectingPanel:ShowMore()
  local has = Shore:Record().has
  for _, name in ipairs { "shells", "flour", "salt" } do self[name].text = Player.Write(has[name] or 0) end
  self:Tick()
end

--- Its ring fills until the next one is there.
function CollectingPanel:ShowWorks(number)
  local card = self[works[number]].transform
  local function Part(name, class) return card:Find(name).object:GetComponent(class) end
  local count, most, share, seconds = Shore:Made(number)
  local fill = Part("fill", Engine.UI.Sprite)
  Part("count", Engine.UI.Label).text = tostring(count)
  if not seconds then
    fill.fillAmount, Part("time", Engine.UI.Label).text = 0, Say("Asleep")
  elseif count == most then
    Part("time", Engine.UI.Label).text = Say("Full")
    -- The last round goes on when the device has slept, but not longer than this one.
    if self["count" .. number] ~= count then tools.PlayAni(fill, seconds, 1) end
  else
    local left = math.floor(seconds * (1 - share) + 0.5)  -- whole seconds, which a share hardly ever meets
    Part("time", Engine.UI.Label).text = Clock(left):sub(3)
    if self["count" .. number] ~= count then tools.PlayAni(fill, seconds * (1 - share), share) end
  end
  self["count" .. number] = seconds and count  -- while it sleeps its ring does not fill
end

--- Once a second while it is open.
function CollectingPanel:Tick()
  self.tide.text = Say("The sea is back in {0}", Clock(Shore.Tide()))
  for number in ipairs(works) do self:ShowWorks(number) end
  Util.Forget(self.timer)
  self.timer = Util.Later(1, function() self:Tick() end)
end
function CollectingPanel:OnClose()
  Util.Forget(self.timer)
  self.timer = nil
end

function CollectingPanel:OnClickMill() Shore:Fetch(1) end
function CollectingPanel:OnClickSaltworks() Shore:Fetch(2) end

return CollectingPanel
