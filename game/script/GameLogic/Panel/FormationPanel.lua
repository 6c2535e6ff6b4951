-- Who stands where. A hero whose card is touched takes a seat, or leaves the one it has. Heroes can be pulled, too: from their
-- cards to the seats, from one seat to another, and back to the cards.
require("GameLogic/Common/Board")
require("GameLogic/Common/Player")
require("GameLogic/Common/Town")
require("GameLogic/Common/Wayside")
local panels = Game.Common.GameUIManager.GetInstance()
local FormationPanel = {}

local kNear = 120  -- units of panels around a seat, or above the cards, that still belong to them

function FormationPanel:OnStart()
  for slot = 1, Player.kMost do
    local touches = Engine.UI.EventListener.Get(self["slot" .. slot].transform:Find("Slot" .. slot).object)
    touches.onDragStart:Add(function() self:Pull(self:HeroAt(slot)) end)
    touches.onDragEnd:Add(function() self:Drop() end)
  end
end

function FormationPanel:OnShow()
  Wayside.Welcome()
  self:Pull(nil)
  local entry = {
    isChosen = function(hero) return self:SlotOf(hero) ~= nil end, choose = function(hero) self:Choose(hero) end,
    pull = function(hero) self:Pull(hero) end, drop = function() self:Drop() end,
  }
  entry.__index = entry
  local heroes, there = {}, {}  -- whoever stays at home comes first, and is seen
  for _, hero in ipairs(Player.heroes) do table.insert(self:SlotOf(hero) and there or heroes, hero) end
  table.move(there, 1, #there, #heroes + 1, heroes)
  for i, hero in ipairs(heroes) do heroes[i] = setmetatable({ hero = hero }, entry) end
  Util.Fill(self.list, heroes)
  self:ShowSlots()
end

function FormationPanel:OnClose()
  IdleBattle.Follow()
end

function FormationPanel:HeroAt(slot)
  local id = Player.formation[slot]
  return id and Player.Find(id) or nil
end
function FormationPanel:SlotOf(hero)
  for slot = 1, Player.kMost do
    if Player.formation[slot] == hero.id then return slot end
  end
end

function FormationPanel:Choose(hero)
  if Util.IsDoubled(hero.id) then return end
  local slot = self:SlotOf(hero)
  if slot then return self:Leave(slot) end
  self:Sit(hero, (Board.SeatFor(hero)))
end
function FormationPanel:Leave(slot)
  Player.formation[slot] = false
  Player.Save()
  self:ShowSlots()
end
--- In a full line-up, one reads who makes room.
function FormationPanel:Sit(hero, slot)
  local other = Board.Sit(hero, slot)
  self:ShowSlots()
  if other then self.remark.text = Say("{0} stays at home.", Player.NameOf(other.id)) end
end

-- --- Pulling ----------------------------------------------------------------------------------------------------------

function FormationPanel:Pull(hero)
  self.pulled = hero
  self.held:SetActive(hero ~= nil)
  if hero then self.portrait.spriteName = Player.Picture(hero) end
end
function FormationPanel:Update()
  if self.pulled then self.held.transform.position = Engine.UI.TouchCamera.lastWorldPosition end
end
--- Onto the nearest seat, or back down to the cards. Anywhere else nothing changes.
function FormationPanel:Drop()
  local hero, point = self.pulled, Engine.UI.TouchCamera.lastWorldPosition
  self:Pull(nil)
  if not hero then return end
  local seat, least = nil, kNear
  for slot = 1, Player.kMost do
    local off = self["slot" .. slot].transform:ToLocal(point)
    local away = math.sqrt(off.x ^ 2 + off.y ^ 2)
    if away < least then seat, least = slot, away end
  end
  local own = self:SlotOf(hero)
  if seat and seat ~= own then return self:Sit(hero, seat) end
  if own and self.list.transform:ToLocal(point).y < kNear then self:Leave(own) end
end

-- --- The seats --------------------------------------------------------------------------------------------------------

function FormationPanel:ShowSlots()
  local all, count = { health = 0, attack = 0, defence = 0 }, 0
  for slot = 1, Player.kMost do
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
  local full = #Player.heroes > Player.kMost and "Those at home learn, too." or "Nobody stays at home."
  self.remark.text = Say(count == Player.kMost and full or count == 0 and "A quiet evening, then." or "There is room for more.")
  Util.Refresh(self.list)
end

for slot = 1, Player.kMost do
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
  for slot = 1, Player.kMost do
    if self:HeroAt(slot) then return Town.SetOut() end
  end
  Util.Notice("A quiet evening, then.")
end

return FormationPanel
