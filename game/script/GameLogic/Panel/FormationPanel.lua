-- Who stands where. A hero whose card is touched takes a free place, or leaves the one it has.
require("GameLogic/Common/Board")
require("GameLogic/Common/Player")
require("GameLogic/Common/Town")
require("GameLogic/Common/Wayside")
local panels = Game.Common.GameUIManager.GetInstance()
local FormationPanel = {}

local kSlots = 5

function FormationPanel:OnShow()
  Wayside.Welcome()
  local function IsChosen(hero) return self:SlotOf(hero) ~= nil end
  local function Choose(hero) self:Choose(hero) end
  local heroes, there = {}, {}  -- whoever stays at home comes first, and is seen
  for _, hero in ipairs(Player.heroes) do table.insert(IsChosen(hero) and there or heroes, hero) end
  table.move(there, 1, #there, #heroes + 1, heroes)
  self.list:Clear()
  self.list:AddItem(#heroes)
  for i, hero in ipairs(heroes) do
    self.list:LuaChangeItem(i - 1, { hero = hero, isChosen = IsChosen, choose = Choose })
  end
  self:ShowSlots()
end

function FormationPanel:HeroAt(slot)
  local id = Player.formation[slot]
  return id and Player.Find(id) or nil
end
function FormationPanel:SlotOf(hero)
  for slot = 1, kSlots do
    if Player.formation[slot] == hero.id then return slot end
  end
end

function FormationPanel:Choose(hero)
  if Util.IsDoubled(hero.id) then return end
  local slot = self:SlotOf(hero)
  if slot then
    Player.formation[slot] = false
    Player.Save()
  else
    Board.Join(hero)
  end
  self:ShowSlots()
  for index = self.list:GetMinInstanceIndex(), self.list:GetMaxInstanceIndex() do self.list:ChangeItem(index) end
end

function FormationPanel:ShowSlots()
  local all, count = { health = 0, attack = 0, defence = 0 }, 0
  for slot = 1, kSlots do
    local hero, parts = self:HeroAt(slot), self["slot" .. slot].transform
    for _, name in ipairs { "portrait", "job", "frame" } do parts:Find(name).object:SetActive(hero ~= nil) end
    parts:Find("hint").object:SetActive(hero == nil)
    if hero then
      parts:Find("portrait").object:GetComponent(Engine.UI.Sprite).spriteName = Player.Picture(hero)
      parts:Find("job").object:GetComponent(Engine.UI.Sprite).spriteName = "job_" .. ConfHero[hero.id].job
      for name, value in pairs(Player.Strength(hero, hero.level)) do all[name] = all[name] + value end
      count = count + 1
    end
  end
  self.health.text, self.attack.text = Player.Write(all.health), Player.Write(all.attack)
  self.defence.text = Player.Write(all.defence)
  local full = #Player.heroes > kSlots and "Five fit on a cart. Not more." or "Nobody stays at home."
  self.remark.text = Say(count == kSlots and full or count == 0 and "A quiet evening, then." or "There is room for more.")
end

for slot = 1, kSlots do
  FormationPanel["OnClickSlot" .. slot] = function(self)
    local hero = self:HeroAt(slot)
    if hero then self:Choose(hero) end
  end
end

--- There it can be laid out in detail.
function FormationPanel:OnClickBoard()
  panels:ShowPanel("hero_formation_panel", true)
end

--- The new line begins at once.
function FormationPanel:OnClickReady()
  for slot = 1, kSlots do
    if self:HeroAt(slot) then return Town.SetOut() end
  end
  Util.Notice("A quiet evening, then.")
end

return FormationPanel
