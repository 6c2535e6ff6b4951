-- What the panels over maps to explore share: the way home, the next thing to do, and the token when it is out of sight.
--   local JourneyPanel = MapPanel.New(Journey)
-- They say the rest in ShowMore().
require("GameLogic/Common/Exploration")
local MapPanel = {}

local GEUpdateMoney, kLamps, kEdge = 5, 6, { x = 540, y = 145 }

function MapPanel.New(map)
  local Panel = {}
  --- What there still is when nothing waits.
  local function Remains()
    return Say(map:Share() == 1 and map.later or "Nothing is left in sight")
  end

  function Panel:OnRegisterEvent()
    local function On(event, action) self.panel:RegisterEvent(Game.Common.EUIEventType.Event_Show, event, action) end
    On(GEUpdateMoney, function() self:Show() end)
    On(map.events.view, function(event) self:ShowBack(event:GetParam(0), event:GetParam(1)) end)
  end

  function Panel:OnShow()
    if self.back then self.back:SetActive(false) end
    self:Show()
  end

  function Panel:Show()
    self.place.text = Say(map.title)
    local lit = math.floor(map:Share() * kLamps + 0.01)
    for i = 1, kLamps do
      local lamp = self.lamps.transform:Find("lamp" .. i)
      if lamp then lamp.object:GetComponent(Engine.UI.Sprite).spriteName = i <= lit and "lamp_on" or "lamp_off" end
    end
    self.goal = nil
    local node, steps = map:Next()
    if node then
      self.goal = node
      local name = map:Describe(node)
      self.next.text = Say(steps == 0 and "{1}" or steps == 1 and "One step: {1}" or "{0} steps: {1}", steps, Say(name))
    elseif not map.logic:IsPlayerMoving() then
      self.next.text = Remains()
    end
    if self.ShowMore then self:ShowMore() end
  end

  --- At the edge of the screen, with an arrow to where the token stands.
  function Panel:ShowBack(isAway, place)
    if not self.back then return end
    self.back:SetActive(isAway == true)
    if not isAway then return end
    local x, y = place.x - 0.5, place.y - 0.5
    local far = math.max(math.abs(x), math.abs(y), 0.001)
    self.back.transform.localPosition = { x = x / far * kEdge.x, y = y / far * kEdge.y, z = 0 }
    self.backArrow.transform.localEulerAngles = { x = 0, y = 0, z = math.deg(math.atan(y, x)) - 90 }
  end
  function Panel:OnClickBack()
    if map:IsOpen() then map.logic:MoveCameraToPlayer(true, function() end) end
  end

  function Panel:OnClickOnward()
    if Util.IsDoubled("onward") then return end
    if self.goal then return map:GoTo(self.goal) end
    if not map.logic:IsPlayerMoving() then Util.Notice(Remains()) end
  end
  function Panel:OnClickLeave()
    map:Leave()
  end
  return Panel
end

return MapPanel
