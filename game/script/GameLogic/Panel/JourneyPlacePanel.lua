-- Who or what stands on a cell of a map, and what can be done about it.
require("GameLogic/Common/Exploration")
require("GameConfig/Data/ConfHero")
local panels = Game.Common.GameUIManager.GetInstance()
local JourneyPlacePanel = {}

local GEUpdateMoney = 5
local pictures = {
  [2001] = "foe_mossling", [2002] = "foe_toad", [2003] = "foe_boar", [2004] = "foe_strawjack", [2005] = "foe_squire",
  [2006] = "foe_milestone",
}

local Part = Util.Part

function JourneyPlacePanel:OnRegisterEvent()
  self.panel:RegisterEvent(Game.Common.EUIEventType.Event_Show, GEUpdateMoney, function() self:Show() end)
end
function JourneyPlacePanel:OnShow(place)
  self.map, self.node = place.map, place.node
  self:Show()
end

--- Whoever reads how strong the others are may hand out some soup first.
function JourneyPlacePanel:Show()
  local kind = self.map.kinds[self.node.ObjectType]
  local name, words, more = self.map:Describe(self.node)
  self.title.text, self.words.text, self.more.text = Say(name), Say(words), Say(more)
  local function Own(look) return type(look) == "table" and look[self.node.ObjectId] or look end
  local icon = Own(kind.icon)
  self.icon.spriteName = icon
  Part(self.picture, "icon", Engine.UI.Sprite).spriteName = icon
  self.picture:SetActive(not kind.isFight)
  local hint = kind.isFight and "Then there is a fight" or kind.flour and "It costs {0} flour"
    or kind.heals and kind.CanWait(self.map) and "Nobody needs it yet" or "It costs nothing"
  self.go.text, self.hint.text = Say(Own(kind.verb)), Say(hint, kind.flour)
  self.foes:SetActive(kind.isFight == true)
  if kind.isFight then self:ShowFoes() end
  for i = 1, 4 do
    local card, gift = self.gifts.transform:Find("gift" .. i).object, kind.gifts and kind.gifts[i]
    card:SetActive(gift ~= nil)
    if gift then
      Part(card, "icon", Engine.UI.Sprite).spriteName = gift[1]
      Part(card, "count", Engine.UI.Label).text = Player.Write(gift[1] == "coin" and Player.Worth(gift[2]) or gift[2])
    end
  end
end

--- One number for all that somebody can do there.
local function Strength(hero, level, most, share)
  local can = Player.Strength(hero, level)
  return math.floor(((most or can.health) + 5 * can.attack + 5 * can.defence) * (share or 1))
end

function JourneyPlacePanel:ShowFoes()
  local ours, theirs, monsters = 0, 0, self.map:Monsters(self.node)
  for i = 1, 4 do
    local card, monster = self.foes.transform:Find("foe" .. i).object, monsters[i]
    card:SetActive(monster ~= nil)
    if monster then Part(card, "portrait", Engine.UI.Sprite).spriteName = pictures[monster.hero_id] or "foe_mossling" end
  end
  for _, monster in ipairs(monsters) do theirs = theirs + Strength({ id = monster.hero_id }, self.map.level) end
  for _, place in ipairs(Player.LineUp()) do
    local hero = place[2]
    local level, most = self.map:Blessed(hero)
    ours = ours + Strength(hero, level, most, self.map:Health(hero.id))
  end
  self.strength.value = ours / math.max(ours + theirs, 1)
  self.ours.text, self.theirs.text = Say("You {0}", Player.Write(ours)), Say("They {0}", Player.Write(theirs))
end

--- This button lies over "Onward": two quick clicks press only one of them.
function JourneyPlacePanel:OnClickGo()
  if Util.IsDoubled("onward") then return end
  panels:ShowPanel("journey_place_panel", false)
  self.map:Do(self.node)
end

return JourneyPlacePanel
