-- All heroes, by where they come from, and what the chosen one can do.
require("GameLogic/Common/Finger")
require("GameLogic/Common/IdleBattle")
require("GameLogic/Common/Lamp")
require("GameLogic/Common/Player")
require("GameLogic/Common/Wayside")
local panels = Game.Common.GameUIManager.GetInstance()
local HeroesPanel = {}

local GEUpdateMoney = 5
local chips = { "all", "road", "forest", "beasts" }  -- in the order of the races, after all
local kSeen = 8  -- cards that need no scrolling
local ink, milk = { r = 0.18, g = 0.14, b = 0.2, a = 1 }, { r = 1, g = 0.96, b = 0.89, a = 1 }

function HeroesPanel:OnStart()
  Finger.Hold(self.levelUp, function() return self:LevelUp() end)
end
function HeroesPanel:OnRegisterEvent()
  self.panel:RegisterEvent(Game.Common.EUIEventType.Event_Show, GEUpdateMoney, function() self:ShowCoins() end)
end
function HeroesPanel:ShowCoins()
  self.coins.text = Player.Write(Player.coins)
end

function HeroesPanel:OnShow()
  Wayside.Welcome()
  self:ShowCoins()
  local race = ConfHero[Player.heroes[Player.chosen].id].race
  self:Filter(self.race_ == race and race or 0)  -- the chosen one is among them
end

--- Somebody who has just joined may walk along.
function HeroesPanel:OnClose()
  IdleBattle.Follow()
end

--- Cards for those who are still to come, the next one first.
local function Dark()
  local cards = {}
  for _, home in ipairs(Wayside.homes) do
    if Wayside.Lives(home.hero) then cards[#cards + 1] = { mile = home.mile } end
  end
  for _ in ipairs(Lamp.Rare()) do cards[#cards + 1] = {} end
  return cards
end

--- Their places: newcomers, the latest one first, and then those who have always been there.
local function Order()
  local places, newcomers = {}, math.max(#Player.heroes - Player.kMost, 0)
  for i = 1, #Player.heroes do places[i] = i > newcomers and i - newcomers or #Player.heroes + 1 - i end
  return places
end

--- 0: all of them
function HeroesPanel:Filter(race)
  self.race_ = race
  for i, name in ipairs(chips) do
    local chip = self[name]
    chip:GetComponent(Engine.UI.Sprite).spriteName = i == race + 1 and "chip_on" or "chip"
    chip.transform:Find("words").object:GetComponent(Engine.UI.Label).color = i == race + 1 and milk or ink
  end
  local function IsChosen(hero) return hero == Player.heroes[Player.chosen] end
  local entries, dark, chosen = {}, Dark(), nil
  for _, place in ipairs(Order()) do
    local hero = Player.heroes[place]
    if race == 0 or ConfHero[hero.id].race == race then
      entries[#entries + 1] = { hero = hero, isChosen = IsChosen, choose = function() self:Choose(place) end }
      chosen = IsChosen(hero) and #entries - 1 or chosen
    end
  end
  if race == 0 then table.move(dark, 1, #dark, #entries + 1, entries) end
  Util.Fill(self.list, entries)
  Util.Later(0.01, function()  -- once the cards are there: more of them than before, perhaps
    if Engine.IsAlive(self.view) then self.view:UpdateScrollbars(true) end
  end)
  self:ShowNext(dark[1])
  if chosen and chosen >= kSeen then self.list:MoveTo(chosen, true, false) end
  self:ShowHero()
end

--- Who comes next is always in sight.
function HeroesPanel:ShowNext(dark)
  self.next:SetActive(dark ~= nil)
  if not dark then return end
  self.nextWords.text = dark.mile and Say("Next: mile {0}", dark.mile) or Say("Next: by the great lamp")
end

function HeroesPanel:Choose(place)
  if place ~= Player.chosen then self.glow:Stop() end  -- that was for the other one
  Player.chosen = place
  Util.Refresh(self.list)
  self:ShowHero()
end

function HeroesPanel:ShowHero()
  local hero = Player.heroes[Player.chosen]
  local row, now = ConfHero[hero.id], Player.Strength(hero, hero.level)
  self.picture.spriteName = Player.Picture(hero)
  self.race.spriteName, self.job.spriteName = "race_" .. row.race, "job_" .. row.job
  self.title.text, self.motto.text = Say(row.name), Say(row.desc)
  self.health.text, self.attack.text = Player.Write(now.health), Player.Write(now.attack)
  self.defence.text, self.price.text = Player.Write(now.defence), Player.Write(Player.Price(hero))
  local stars = self.stars.transform
  for i = 0, 4 do stars:GetChild(i).object:SetActive(i < row.star) end
end

function HeroesPanel:OnClickAll() self:Filter(0) end
function HeroesPanel:OnClickRoad() self:Filter(1) end
function HeroesPanel:OnClickForest() self:Filter(2) end
function HeroesPanel:OnClickBeasts() self:Filter(3) end

function HeroesPanel:LevelUp()
  if not Player.LevelUp(Player.heroes[Player.chosen]) then return false end
  self.glow:Play()
  Util.Refresh(self.list)
  self:ShowHero()
  return true
end
function HeroesPanel:OnClickSkills()
  panels:ShowPanel("hero_panel", true)
end

return HeroesPanel
