-- How a fight ended. What is shown comes with the panel.
require("GameLogic/Common/Fights")
local ResultPanel = {}

--- What helps, by the panels where it is done.
local kHelps = { heroes_panel = "Level up", hero_formation_panel = "Change line-up", formation_panel = "Change line-up" }

--- Sizes of the bubble and of the words in it. Advice after a defeat takes two lines.
local kSaid, kAdvised = { 296, 72, 264, 44, 1 }, { 500, 96, 460, 68, 2 }

local Part = Util.Part

function ResultPanel:OnShow(result)
  Util.OpenResult()
  self.title.text, self.words.text, self.says.text = Say(result.title), result.words, Say(result.says)
  local won = result.stars > 0  -- else nobody is there to say it, and it stands below whoever stays
  self.face.spriteName = won and "bubble" or "card"
  self.bubble:SetLocalPositionY(won and 0 or -350)
  local size, says = won and kSaid or kAdvised, self.says
  self.face.width, self.face.height, says.width, says.height, says.maxLineCount = table.unpack(size)
  self:ShowWays(result, won)
  for i = 1, 3 do self["star" .. i].spriteName = i <= result.stars and "star" or "star_off" end
  local most = 1
  for _, hero in ipairs(result.heroes) do most = math.max(most, hero.dealt, hero.mended) end
  for i = 1, Player.kMost do
    local line, hero = self["hero" .. i], result.heroes[i]
    line:SetActive(hero ~= nil)
    if hero then self:ShowHero(line, hero, most) end
  end
  self.found.text = result.prize and Say("Found on the way, and {0}", Say(result.prize.name)) or Say("Found on the way")
  for i = 1, 4 do
    local line, found = self["find" .. i], result.found[i]
    line:SetActive(found ~= nil)
    if found then
      Part(line, "icon", Engine.UI.Sprite).spriteName = found[1]
      Part(line, "count", Engine.UI.Label).text = tonumber(found[2]) and Player.Write(found[2]) or found[2]
    end
  end
end

function ResultPanel:ShowHero(line, hero, most)
  Part(line, "portrait", Engine.UI.Sprite).spriteName = Player.Picture(hero)
  Part(line, "frame", Engine.UI.Sprite).spriteName = hero.level and "card_on" or "card"
  local experience = Part(line, "experience", Engine.UI.ProgressBar)
  experience.value = hero.experience
  experience.object:SetActive(not hero.level)
  Part(line, "level", Engine.UI.Label).text = hero.level and Say("Level {0}", hero.level) or ""
  for _, deed in ipairs { "dealt", "mended" } do
    line.transform:Find(deed).object:SetActive(hero[deed] > 0)
    Part(line, deed .. "/share", Engine.UI.ProgressBar).value = hero[deed] / most
    Part(line, deed .. "/count", Engine.UI.Label).text = Player.Write(hero[deed])
  end
end

--- Whoever is a match for the next one fights on. All others had better do something about it first.
function ResultPanel:ShowWays(result, won)
  self.result = result
  self.fight:SetActive(result.isReady == true)
  self.rest:SetActive(not result.isReady)
  local ways = result.isReady and self.fight or self.rest
  local words, hint = Say("Again"), ""
  if won and result.isReady ~= nil then words, hint = FightResult.Ahead(RecordedFight.course.name) end
  ways.transform:Find("Again").object:SetActive(Fights.Again ~= nil)
  self:ShowWay(ways, "Again", words, hint)
  self:ShowWay(ways, "Onward", Say(not result.isReady and kHelps[result.panel] or "Onward"), "")
end
function ResultPanel:ShowWay(ways, name, words, hint)
  local way = ways.transform:Find(name).object
  local label = Part(way, "label", Engine.UI.Label)
  label.text, Part(way, "hint", Engine.UI.Label).text = words, hint
  label.object:SetLocalPositionY(hint == "" and 4 or 15)
end

--- The map stays, and would keep this panel.
ResultPanel.OnClickAgain = Util.Way(function()
  Game.Common.GameUIManager.GetInstance():ShowPanel("result_panel", false)
  Fights.Again()
end)
ResultPanel.OnClickOnward = Util.Way(function(self)
  local result = self.result
  if result.isReady or not result.panel then return Fights.Onward() end
  for place, hero in ipairs(Player.heroes) do
    if hero == result.young then Player.chosen = place end
  end
  IdleBattle.Visit(result.panel)
end)

return ResultPanel
