-- How a fight ended. What is shown comes with the panel.
require("GameLogic/Common/Fights")
local ResultPanel = {}

--- Pictures of the panels where something helps, as the main screen has them.
local kIcons = { heroes_panel = "menu_heroes", hero_formation_panel = "menu_formation", formation_panel = "menu_formation" }
local kGlance = 0.6  -- seconds; nobody plays while a fight ends, but some touch the screen to see this

local Part = Util.Part

function ResultPanel:OnShow(result)
  Util.OpenResult(kGlance)
  self.title.text, self.words.text = Say(result.title), result.words
  self:ShowTip(result)
  self:ShowWays(result)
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

--- Winners say something. After a defeat nobody is there to do so, and it stands below whoever stays.
function ResultPanel:ShowTip(result)
  local won, label = result.stars > 0, Part(self.tip, "label", Engine.UI.Label)
  local picture = result.young and Player.Picture(result.young) or kIcons[result.panel] or "menu_talk"
  self.bubble:SetActive(won)
  self.tip:SetActive(not won or result.tip ~= nil)
  self.says.text, label.maxLineCount, label.text = Say(result.says), 2, won and result.tip or Say(result.says)
  Part(self.tip, "icon", Engine.UI.Sprite).spriteName = picture
end

--- One leads to the next of these fights, or to the same one after a defeat; the other back to where it began. Where nobody
--- else waits, both would be the same.
function ResultPanel:ShowWays(result)
  self.result = result
  self.leave:SetActive(Fights.Again ~= nil)
  self.next.text, self.hint.text = result.next or Say(Fights.Again and "Next, please" or "Onward"), result.hint or ""
  self.next.object:SetLocalPositionY(self.hint.text == "" and 4 or 15)
end

--- The map stays, and would keep this panel.
ResultPanel.OnClickOnward = Util.Way(function()
  local Go = Fights.Again or Fights.Leave
  Game.Common.GameUIManager.GetInstance():ShowPanel("result_panel", false)
  Go()
end)
ResultPanel.OnClickLeave = Util.Way(function() Fights.Leave() end)
ResultPanel.OnClickTip = Util.Way(function(self)
  local result = self.result
  if not result.panel then return Fights.Leave() end
  for place, hero in ipairs(Player.heroes) do
    if hero == result.young then Player.chosen = place end
  end
  IdleBattle.Visit(result.panel)
end)

return ResultPanel
