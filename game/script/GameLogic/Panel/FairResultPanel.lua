-- How a game of the fair ended. The result comes with the panel; see Fair.Finish.
require("GameLogic/Common/Fair")
local FairResultPanel = {}

local titles = { [0] = "Next time", "Quite good", "Very good", "Could not be better" }

function FairResultPanel:OnShow(result)
  self.title.text = Say(titles[result.lamps])
  for i = 1, 3 do self["star" .. i].spriteName = i <= result.lamps and "star" or "star_off" end
  self.points.text = Say(result.points == 1 and "One point" or "{0} points", Player.Write(result.points))
  self.best.text = result.won and result.more > 0 and Say("{0} more than before", Player.Write(result.more)) or ""
  self.won:SetActive(result.tickets > 0)
  self.tickets.text = "+" .. result.tickets
  local hasOil = (result.oil or 0) > 0
  self.oil:SetActive(hasOil)
  self.won:SetLocalPositionX(hasOil and -66 or 0)  -- both in the middle
  self.hero.spriteName = Player.Picture(Player.heroes[1])
  self.says.text = Say(result.says or (result.won and "I saw all of it." or "I saw nothing."))
end

function FairResultPanel:OnClickAgain()
  Fair.Again()
end
function FairResultPanel:OnClickOnward()
  Fair.Open()
end

return FairResultPanel
