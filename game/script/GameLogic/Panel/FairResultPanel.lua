-- How a game of the fair ended. The result comes with the panel; see Fair.Finish.
require("GameLogic/Common/Fair")
local FairResultPanel = {}

local kApart = 162  -- from gift to gift
local kLeave = 102  -- where the way back to the fair lies beside another one
local titles = { [0] = "Next time", "Quite good", "Very good", "Could not be better" }

function FairResultPanel:OnShow(result)
  self.title.text = Say(titles[result.lamps])
  for i = 1, 3 do self["star" .. i].spriteName = i <= result.lamps and "star" or "star_off" end
  self.points.text = Say(result.points == 1 and "One point" or "{0} points", Player.Write(result.points))
  self.best.text = result.lit > 0 and Player.lamps == IdleBattle.lamps and Say("All lamps are lit. Look into the chest.")
    or result.more > 0 and Say("{0} more than before", Player.Write(result.more))
    or result.won and result.lit == 0 and Say("The road is lit. Only the boss is missing.") or ""
  self:ShowGifts(result)
  self:ShowWays(result.won)
  self.hero.spriteName = Player.Picture(Player.heroes[1])
  self.says.text = Say(result.says or (result.won and "I saw all of it." or "I saw nothing."))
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

function FairResultPanel:OnClickAgain()
  Fair.Again()
end
function FairResultPanel:OnClickOnward()
  Fair.Play(self.game, self.level)
end
function FairResultPanel:OnClickLeave()
  Fair.Open()
end

return FairResultPanel
