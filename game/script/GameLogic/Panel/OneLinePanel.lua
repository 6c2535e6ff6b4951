-- One long wick: every wick burns once, without lifting the match. A match that goes out in the wrong place costs points, and so
-- does asking.
require("GameLogic/Common/Fair")
local OneLinePanel = {}

local GEOnOneLineDrawResult = 1716
local kMatches, kHints = 3, 3
local kPerWick, kPerMatch, kPerHint = 50, 100, 60

function OneLinePanel:OnRegisterEvent()
  self.panel:RegisterEvent(Game.Common.EUIEventType.Event_Show, GEOnOneLineDrawResult,
    function(event) self:End(event:GetParam(0) == 1) end)
end

function OneLinePanel:OnShow()
  if Fair.IsLate() then return end
  self.game = Engine.Scene.Find("one_line/game"):GetComponent(Game.Logic.OneLineDrawManager)
  self.how = self.game.transform:Find("how").object
  Fair.Sit(self)
end

function OneLinePanel:Begin(level)
  self.matches, self.asked, self.isOver = kMatches, 0, false
  if not self.game:LoadFigure(level - 1) then return Fair.Complain() end
  self.isNew = level == 1 and Fair.Best("OneLine", 1).lamps == 0
  self:ShowCounters()
end

function OneLinePanel:ShowCounters()
  self.left = self.game.count - #self.game.edgeStack
  self.wicks.text, self.tries.text = tostring(self.left), tostring(self.matches)
  self.hints.text = tostring(kHints - self.asked)
end

function OneLinePanel:Update()
  if Fair.table ~= self then return end
  if not self.game.bDraging and self.game.vertexFrom >= 0 and #self.game.edgeStack == 0 then
    self.game:ResetLevel()  -- the first wick may begin at any lamp, whichever was touched before
    if self.left == self.game.count then Util.Notice("Press, and draw to the next lamp.") end
  end
  if self.left ~= self.game.count - #self.game.edgeStack then self:ShowCounters() end
  self.how:SetActive(self.isNew and self.left == self.game.count and not self.game.bDraging)
  local wasStuck = self.isStuck
  self.isStuck = not self.isOver and not self.game.bDraging and #self.game.edgeStack > 0 and not self.game:LeadsOn()
  if self.isStuck and not wasStuck then Util.Tell("No wick leads on. Go back?", "lamp_off") end
end

--- Either all burns, or no wick leads on.
function OneLinePanel:End(isLit)
  if self.isOver then return end
  if not isLit then
    self.matches = self.matches - 1
    self:ShowCounters()
    if self.matches > 0 then return end
  end
  self.isOver = true
  local points = isLit and self.game.count * kPerWick + self.matches * kPerMatch - self.asked * kPerHint or 0
  local result = Fair.Count { won = isLit, points = math.max(points, 0) }
  Fair.After(self, 0.8, function() Fair.Finish(result) end)
end

function OneLinePanel:Ask()
  if self.isOver or self.asked >= kHints or self.game.bPlayingHint or self.game.bPlayingGuide then return false end
  self.asked = self.asked + 1
  self:ShowCounters()
  return true
end
--- Where the solution goes, lamp by lamp ...
function OneLinePanel:OnClickHint()
  if self:Ask() then self.game:PlayHint() end
end
--- ... or as a spark that runs along it.
function OneLinePanel:OnClickShow()
  if self:Ask() then self.game:PlayGuide(function() end) end
end

function OneLinePanel:OnClickUndo()
  if not self.isOver then self.game:GoBackStep() end
end
function OneLinePanel:OnClickAgain()
  Fair.Again()
end
function OneLinePanel:OnClickBack()
  Fair.Open()
end

return OneLinePanel
