-- How a game of the fair ended. The result comes with the panel; see Fair.Finish.
require("GameLogic/Common/Fair")
local FairResultPanel = {}

local kApart = 162  -- from gift to gift
local kLeave = 102  -- where the way back to the fair lies beside another one
--- For whoever would say the same after two victories: these come in turn.
local remarks = {
  "Once more, for those at the back.", "My soup went cold over that.", "I would have done it just like that.",
  "They will talk of this until supper.",
}
local titles = { [0] = "Next time", "Quite good", "Very good", "Could not be better" }

function FairResultPanel:OnShow(result)
  Util.OpenResult()
  self.title.text = Say(titles[result.lamps])
  for i = 1, 3 do self["star" .. i].spriteName = i <= result.lamps and "star" or "star_off" end
  self.points.text = Say(result.points == 1 and "One point" or "{0} points", Player.Write(result.points))
  self.best.text = self.Compare(result)
  self:ShowGifts(result)
  self:ShowWays(result.won)
  self.hero.spriteName = Player.Picture(Player.heroes[1])
  local isRoadLit = result.lit > 0 and Player.lamps == IdleBattle.lamps  -- by this very victory
  self.says.text = Say(isRoadLit and "All lamps are lit. Chest first, then the boss." or self:Remark(result))
end

--- What whoever has watched says.
function FairResultPanel:Remark(result)
  if not result.won then return result.says or "I saw nothing." end
  local says = result.says or "I saw all of it."
  if says ~= self.said then
    self.said = says
    return says
  end
  self.turn = (self.turn or 0) % #remarks + 1
  return remarks[self.turn]
end

--- What the next star takes, or how good the best was for whoever has all of them.
function FairResultPanel.Compare(result)
  local needed = Fair.Needed(Fair.game, Fair.level, result.lamps)
  if needed then return needed > result.points and Say("Next star: {0} points", Player.Write(needed)) or "" end
  if result.more > 0 then return Say("{0} more than before", Player.Write(result.more)) end
  local best = Fair.Best(Fair.game, Fair.level).points
  return best > result.points and Say("Your best: {0} points", Player.Write(best)) or Say("Your best so far")
end

--- Tickets, lamps on the road and oil, as far as there are any.
function FairResultPanel:ShowGifts(result)
  local shown = {}
  for _, name in ipairs { "tickets", "lit", "oil" } do
    self[name]:SetActive(result[name] > 0)
    Util.Part(self[name], "count", Engine.UI.Label).text = "+" .. result[name]
    if result[name] > 0 then shown[#shown + 1] = self[name] end
  end
  for i, gift in ipairs(shown) do gift:SetLocalPositionX((i - (#shown + 1) / 2) * kApart) end
end

--- The orange button leads on, which is the same level for whoever has not won it.
function FairResultPanel:ShowWays(won)
  self.again:SetActive(won)
  self.leave:SetLocalPositionX(won and kLeave or 0)
  self.game, self.level = Fair.game, Fair.level
  if won then self.game, self.level = Fair.Ahead() end
  local row, isHere = ConfFairGame[self.game], self.game == Fair.game
  self.onward.text = Say(not won and "Again" or isHere and "Next" or "Next game")
  self.where.text = Say(isHere and row.levels[self.level].name or row.name)
end

FairResultPanel.OnClickAgain = Util.Way(function() Fair.Again() end)
FairResultPanel.OnClickOnward = Util.Way(function(self) Fair.Play(self.game, self.level) end)
FairResultPanel.OnClickLeave = Util.Way(function() Fair.Open() end)

return FairResultPanel
