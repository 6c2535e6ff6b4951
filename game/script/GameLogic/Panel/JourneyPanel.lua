-- Over the map of a journey: how far it has gone, who still stands, and what to do next.
require("GameLogic/Common/Journey")
local MapPanel = require("GameLogic/Panel/MapPanel")
local JourneyPanel = MapPanel.New(Journey)

local moss, berry, gone = { r = 0.43, g = 0.7, b = 0.34, a = 1 }, { r = 0.85, g = 0.23, b = 0.29, a = 1 },
  { r = 0.54, g = 0.49, b = 0.57, a = 1 }
local white = { r = 1, g = 1, b = 1, a = 1 }

function JourneyPanel:ShowMore()
  local record = Journey:Record()
  self.meals.text, self.coins.text = tostring(record.meals), Player.Write(Player.coins)
  local line = Player.LineUp()
  for i = 1, 5 do
    local card, place = self["hero" .. i], line[i]
    card:SetActive(place ~= nil)
    if place then
      local hero, health = place[2], Journey:Health(place[2].id)
      local portrait = card.transform:Find("portrait").object:GetComponent(Engine.UI.Sprite)
      portrait.spriteName, portrait.color = Player.Picture(hero), health > 0 and white or gone
      local bar = card.transform:Find("health").object
      bar:GetComponent(Engine.UI.ProgressBar).value = health
      bar.transform:Find("fill").object:GetComponent(Engine.UI.Sprite).color = health < Exploration.weary and berry or moss
    end
  end
end

--- Some soup for that hero.
local function Feed(place)
  local record, line = Journey:Record(), Player.LineUp()[place]
  if not line or Journey:Health(line[2].id) == 1 then return Util.Notice("Not hungry.") end
  if record.meals == 0 then return Util.Notice("The pot is empty.") end
  record.meals = record.meals - 1
  Journey:Heal(1, line[2].id)
end
for i = 1, 5 do
  JourneyPanel["OnClickFeed" .. i] = function() Feed(i) end
end

return JourneyPanel
