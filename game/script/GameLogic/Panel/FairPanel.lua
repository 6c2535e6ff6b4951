-- The fair: a card for each game, and the levels of the chosen one. While a game is still to come one may choose another
-- card, which changes nothing until it is played.
require("GameLogic/Common/Fair")
local FairPanel = {}

local kLevels = 6  -- the most that a game has

function FairPanel:OnShow()
  self:ShowPrize()
  local drops = Lamp.Waiting("fair")
  self.oil.text = drops > 0 and Say("{0} more today", drops) or Say("Tomorrow again")
  local function IsChosen(game) return game == self.game end
  local function Choose(game) self:Choose(game) end
  local games = {}
  for i, id in ipairs(ConfFairGame.keys) do games[i] = { game = ConfFairGame[id], isChosen = IsChosen, choose = Choose } end
  Util.Fill(self.list, games)
  self:Choose(Fair.game)
end

function FairPanel:Choose(game)
  self.game = game
  Util.Refresh(self.list)
  local row = ConfFairGame[game]
  self.name.text, self.first.text, self.second.text = Say(row.name), Say(row.words[1]), Say(row.words[2])
  self:ChooseLevel(Fair.Next(game))
end

function FairPanel:ChooseLevel(level)
  local levels = ConfFairGame[self.game].levels
  if not levels[level] then return end
  self.level = level
  self.levelName.text, self.score.text = Say(levels[level].name), self:Describe(level)
  for i = 1, 3 do self["star" .. i].spriteName = i <= Fair.Best(self.game, level).lamps and "star" or "star_off" end
  for i = 1, kLevels do
    local lamp, size = self["lamp" .. i], i == level and 68 or 52
    lamp.object:SetActive(levels[i] ~= nil)
    lamp.spriteName = Fair.Best(self.game, i).lamps > 0 and "lamp_on" or "lamp_off"
    lamp.width, lamp.height = size, size
  end
end
--- The best so far, and what the next star takes.
function FairPanel:Describe(level)
  local best = Fair.Best(self.game, level)
  local points, needed = Player.Write(best.points), Fair.Needed(self.game, level, best.lamps)
  if not needed then return Say("Your best: {0} points", points) end
  if best.lamps == 0 then return Say("Next star: {0} points", Player.Write(needed)) end
  return Say("Best: {0}. Next star: {1} points", points, Player.Write(needed))
end
for i = 1, kLevels do
  FairPanel["OnClickLevel" .. i] = function(self) self:ChooseLevel(i) end
end

--- What hangs there next, and for how much.
function FairPanel:ShowPrize()
  local outfit, price = Fair.Prize()
  self.tickets.text, self.price.text = Player.Write(Player.fair.tickets), Say("For {0} tickets", price)
  self.prize.spriteName = outfit and Player.Picture { outfit = outfit } or "oil"
  self.coat:SetActive(outfit ~= nil)
end
function FairPanel:OnClickPrize()
  local outfit, price = Fair.Prize()
  local missing = price - Player.fair.tickets
  if missing > 0 then
    local words = missing == 1 and "One more ticket. Victories and new stars bring one each."
      or "{0} more tickets. Victories and new stars bring one each."
    return Util.Tell(Say(words, missing), "coat")
  end
  local name = outfit and Outfits.Owner(outfit)
  local title = name and Say("Something for {0}", name) or "Oil for the great lamp"
  Util.Offer(title, Say("It costs {0} tickets. You have {1}.", price, Player.fair.tickets), "Take it", function()
    Fair.TakePrize()
    self:ShowPrize()
    Outfits.DressGuests("fair/guests")
    Game.Common.Sound.SoundManager.GetInstance():PlaySound("level_up")
    Util.Tell(name and Say("{0} puts it on at once", name) or "One drop more", name and "coat" or "oil")
  end)
end

function FairPanel:OnClickPlay()
  Fair.Play(self.game, self.level)
end
function FairPanel:OnClickLeave()
  Fair.Leave()
end

return FairPanel
