-- Maps to explore: who walks there sees what lies around, and does something with it. A server would keep all this; here
-- the player's own record does. Journey.lua and Shore.lua say what there is on their maps:
--
--   Journey = Exploration.New {
--     name = "journey", map = 1, first = 145,   -- in the record; the number of the sheets; a cell
--     walker = 1005,                            -- a hero (ConfHero)
--     sheets = "ConfJourney", data = ..., logic = ..., events = { tap = 1291, stop = 1292, view = 1296 },
--     kinds = { [1] = { "GoldenBox", Do = function(map, node) ... end }, ... } }
require("GameLogic/Common/Player")
require("GameLogic/Common/Fights")
require("GameLogic/Common/FightResult")
require("GameLogic/Common/Outfits")
require("GameLogic/Common/Util")
Exploration = Exploration or {}

Exploration.coins = 720  -- that those pay who sit there, on the first mile (Player.Worth)
Exploration.weary = 0.35  -- a share of health: with less, somebody needs soup before anything else

local kSight, kFullHealth = 2, 1  -- cells that one sees around; a share
local kAll = 10                   -- gems for whoever has done all that there is
local kEnemyPlaces = { { 2.5, 1 }, { 2.5, -1 }, { 4.5, 2 }, { 4.5, 0 }, { 4.5, -2 } }
local GEUpdateMoney = 5
local events, panels = Game.Common.Events.ClientEventManager.GetInstance(), Game.Common.GameUIManager.GetInstance()

local Map = {}
Map.__index = Map

function Exploration.New(map)
  map.maps = map.maps or map.sheets
  for _, sheet in ipairs { "Map", "NodeMap" .. map.map, "PhysicalState" } do
    require("GameConfig/Data/" .. map.sheets .. sheet)
  end
  for _, kind in pairs(map.kinds) do require("GameConfig/Data/" .. map.sheets .. kind[1]) end
  map.scene, map.nodes = _G[map.sheets .. "Map"][map.map].sce, _G[map.sheets .. "NodeMap" .. map.map]
  map.neighbours = {}  -- of each cell, as soon as they are asked for
  setmetatable(map, Map)
  events:RegisterEvent(map.events.tap, function(event) map:Tap(event:GetParam(0)) end)
  events:RegisterEvent(map.events.stop, function() map:OnStop() end)
  return map
end

--- Whoever shows a map hears of changes there, and of money.
function Exploration.Changed()
  Player.Save()
  events:PushEvent(GEUpdateMoney)
end

-- --- What the player has done there -----------------------------------------------------------------------------------

--- The ids of all cells that are so near.
function Map:Around(id, steps)
  local middle, found = self.nodes[id], {}
  for _, other in ipairs(self.nodes.keys) do
    local node = self.nodes[other]
    local x, z = node.horizontal_ordinate - middle.horizontal_ordinate, node.vertical_ordinate - middle.vertical_ordinate
    if math.max(math.abs(x), math.abs(z), math.abs(x + z)) <= steps then found[#found + 1] = other end
  end
  return found
end

--- Those that name cells of the map.
function Map:Known(ids)
  local known = {}
  for _, id in ipairs(type(ids) == "table" and ids or {}) do
    if self.nodes[id] then known[#known + 1] = id end
  end
  return known
end

--- The record; another version of the game may have written less, or other cells.
function Map:Record()
  local record = Player.maps[self.name]
  if record and record == self.record then return record end
  if type(record) ~= "table" then record = {} end
  Player.maps[self.name], self.record = record, record
  record.node = self.nodes[record.node] and record.node or self.first
  record.open, record.done = self:Known(record.open), self:Known(record.done)
  if not record.open[1] then record.open = self:Around(record.node, kSight + 1) end
  for _, field in ipairs { "health", "bought", "made", "has" } do
    if type(record[field]) ~= "table" then record[field] = {} end
  end
  record.meals = math.tointeger(record.meals) or 3
  return record
end

function Map:IsDone(id)
  for _, done in ipairs(self:Record().done) do
    if done == id then return true end
  end
  return false
end

--- Cells that have not been seen so far.
function Map:Open(ids)
  local record, known, new = self:Record(), {}, {}
  for _, id in ipairs(record.open) do known[id] = true end
  for _, id in ipairs(ids) do
    if not known[id] then new[#new + 1] = id end
  end
  if not new[1] then return end
  for _, id in ipairs(new) do record.open[#record.open + 1] = id end
  if self:IsHere() then self.data:AddUnLockNode(new) end
end

--- What stands there is dealt with.
function Map:Finish(...)
  local record, new, before = self:Record(), {}, self:Share()
  for _, id in ipairs { ... } do
    if not self:IsDone(id) then record.done[#record.done + 1], new[#new + 1] = id, id end
  end
  if self:IsHere() then self.data:AddFinishedNode(new) end
  if self:Share() == 1 and before < 1 then
    self:Open(self.nodes.keys)  -- also corners to which no way leads
    Player.Receive(0, kAll)
    Util.Tell("All done here. The inn is impressed", "gem", kAll)
  end
  Exploration.Changed()
end

--- What these kinds had to offer is there again, except where somebody stands.
function Map:Return(kinds)
  local record, done = self:Record(), {}
  for _, id in ipairs(record.done) do
    if not kinds[self.nodes[id].object_type] or id == record.node then done[#done + 1] = id end
  end
  record.done = done
end

--- A crank opens every barrier.
function Map:Turn(node)
  local ids = { node.Id }
  for _, id in ipairs(self.nodes.keys) do
    local kind = self.kinds[self.nodes[id].object_type]
    if kind and kind.isShut then ids[#ids + 1] = id end
  end
  self:Finish(table.unpack(ids))
end

-- --- Coming and going -------------------------------------------------------------------------------------------------

function Map:IsHere()
  return MapManager.GetInstance().sceneId == self.scene
end

--- Whether one can walk there now.
function Map:IsOpen()
  return self:IsHere() and not MapManager.GetInstance().isLoading
end

function Map:Enter()
  local record = self:Record()
  self.goal, self.isOffered = nil, false
  if self.OnEnter then self:OnEnter(record) end
  self:Begin(record)
  self.data:InitCurNodeId(record.node)
  _G[self.sheets .. "Map"][self.map].player_model = Outfits.ModelOf(self.walker)
  Game.Common.Net.NetManager.GetInstance().enableLocalService = true  -- which agrees to the map
  TPCamera.GetInstance().autoAdjustRotation = true  -- however the road was turned
  self.logic:LoadScene(self.scene)
end

function Map:Leave()
  Fights.Leave = IdleBattle.Start
  IdleBattle.Start()
end

-- --- Walking ----------------------------------------------------------------------------------------------------------

function Map:Tap(cell)
  local node = self.data:GetNodeData(cell.x, cell.z)
  if not node or not self.data:IsUnLock(cell) then return Util.Notice("Nobody has been there.") end
  self:GoTo(node)
end

--- To a cell, or beside what stands there.
function Map:GoTo(node)
  self.goal = nil
  if not self:IsOpen() then return end
  panels:ShowPanel("journey_place_panel", false)  -- which asked about something else
  if self.logic:GetDistanceToPlayer(node.X, node.Z) == 0 then return end  -- already there, or just about to be
  if self.logic:SearchPath(node.X, node.Z) == 1 then return end
  if not self:Waits(node) then return Util.Notice(self:Remains(node) or "No way leads there.") end
  if self.logic:GetDistanceToPlayer(node.X, node.Z) == 1 then return self:Ask(node) end
  local nearest = self:Beside(node)
  if not nearest then return Util.Notice("Something is in the way.") end
  self.goal = node.Id
  self.logic:SearchPath(nearest.x, nearest.z)
end

--- The nearest cell from which one reaches it, and how many steps lead there.
function Map:Beside(node)
  local nearest, least
  if self.logic:GetDistanceToPlayer(node.X, node.Z) == 1 then return nil, 0 end
  for _, cell in ipairs(self.logic:GetSearchPathNeighbors(node.X, node.Z)) do
    local steps = self.logic:CheckSearchPath(cell.x, cell.z)
    if steps > 0 and (not least or steps < least) then nearest, least = cell, steps end
  end
  return nearest, least
end

function Map:OnStop()
  if not self:IsHere() then return end
  local record = self:Record()
  for _, cell in ipairs(self.logic:GetPlayerWalkList()) do
    local node = self.data:GetNodeData(cell.x, cell.z)
    if node then self:Open(self:Around(node.Id, kSight)) end
  end
  self.logic:ClearPlayerWalkList()
  local here = self.logic:GetPlayerNodeId()
  if self.nodes[here] then
    record.node = here
    self.data:InitCurNodeId(here)  -- for who comes back because another map cannot be loaded
  end
  Exploration.Changed()
  local goal = self.goal
  self.goal = nil
  if goal then self:Ask(self.data:GetNodeData(goal)) end
end

-- --- What stands there ------------------------------------------------------------------------------------------------

--- Whether there is something to do; with some, again and again.
function Map:Waits(node)
  local kind = self.kinds[node.ObjectType]
  return kind ~= nil and (not self:IsDone(node.Id) or kind.Again ~= nil and kind.Again(node))
end

--- Its name, and what players read about it. Where something has gone, the way only leads on.
function Map:Describe(node)
  local kind = self.kinds[node.ObjectType]
  local isGone = kind and self:IsDone(node.Id) and not _G[self.sheets .. kind[1]][node.ObjectId].state_list
  if not kind or isGone then return "something new", "", "" end
  if kind.name then return kind.name, kind.words, kind.more end
  local row = _G[self.sheets .. kind[1]][node.ObjectId]
  local state = row.originalphysicalstate
  if self:IsDone(node.Id) and row.state_list then state = row.state_list[1].physicalstate end
  local look = _G[self.sheets .. "PhysicalState"][state]
  return look.name, look.text, ""
end

--- What players read about what stays there once it is dealt with.
function Map:Remains(node)
  local kind = self.kinds[node.ObjectType]
  if not kind or not _G[self.sheets .. kind[1]][node.ObjectId].state_list then return end
  local _, words = self:Describe(node)
  return words
end

function Map:Ask(node)
  self.isOffered = self.isOffered or self.kinds[node.ObjectType].heals == true  -- soup
  panels:ShowPanel("journey_place_panel", true, "", "", { map = self, node = node })
end

--- The player says yes.
function Map:Do(node)
  if not self:Waits(node) then return end  -- somebody clicks twice
  self.kinds[node.ObjectType].Do(self, node)
end

--- Soup can, too, unless somebody is weary and has not been offered any since the last fight.
function Map:CanWait(kind, node)
  if kind.CanWait and kind.CanWait(self, node) then return true end
  if not kind.heals or self.isOffered then return kind.heals end
  for _, health in pairs(self:Record().health) do
    if health < Exploration.weary then return false end
  end
  return true
end

--- The nearest thing that waits and can be reached: its cell, and the steps to it. What can wait comes last, and soup only when
--- somebody needs it.
function Map:Next()
  if not self:IsOpen() or self.logic:IsPlayerMoving() then return end
  local next, least, later
  for _, id in ipairs(self:Record().open) do
    local row = self.nodes[id]
    local kind = self.kinds[row.object_type]
    if kind and not kind.isShut and not self:IsDone(id) then
      local node = self.data:GetNodeData(id)
      local _, steps = self:Beside(node)
      if steps and self:CanWait(kind, node) then
        later = later or not kind.heals and { node, steps }
      elseif steps and (not least or steps < least) then
        next, least = node, steps
      end
    end
  end
  if next then return next, least end
  next, least = self:Unknown()
  if next or not later then return next, least end
  return table.unpack(later)
end

--- The nearest cell to which a way leads, with something beside it that has not been seen.
function Map:Unknown()
  local open, nearest, least = {}, nil, nil
  for _, id in ipairs(self:Record().open) do open[id] = true end
  for id in pairs(open) do
    self.neighbours[id] = self.neighbours[id] or self:Around(id, 1)
    for _, beside in ipairs(self.neighbours[id]) do
      if not open[beside] then
        local row = self.nodes[id]
        local steps = self.logic:CheckSearchPath(row.horizontal_ordinate, row.vertical_ordinate)
        if steps > 0 and (not least or steps < least) then nearest, least = id, steps end
        break
      end
    end
  end
  return nearest and self.data:GetNodeData(nearest), least
end

--- How much of what can be done has been done, from 0 to 1. Nobody has to need soup.
function Map:Share()
  local function Count(ids)
    local count = 0
    for _, id in ipairs(ids) do
      local kind = self.kinds[self.nodes[id].object_type]
      if kind and not kind.heals then count = count + 1 end
    end
    return count
  end
  return Count(self:Record().done) / math.max(Count(self.nodes.keys), 1)
end

-- --- Fights -----------------------------------------------------------------------------------------------------------

--- Heroes keep their bruises until somebody gives them soup.
function Map:Health(id)
  return self:Record().health[id] or kFullHealth
end
function Map:Heal(share, id)
  local record = self:Record()
  for hero, health in pairs(record.health) do
    if not id or hero == id then record.health[hero] = math.min(health + share, kFullHealth) end
  end
  Exploration.Changed()
end

--- The level at which a hero fights there, and the health that this makes, with what has been wished for.
function Map:Blessed(hero)
  local wish = self:Record().wish
  local level = hero.level + (wish == 2 and 2 or 0)
  return level, Player.Strength(hero, level).health * (wish == 1 and 1.2 or 1)
end

function Map:Monsters(node)
  require("GameConfig/Data/ConfMonsterGroup")
  return ConfMonsterGroup[_G[self.sheets .. "Monster"][node.ObjectId].monster_group_id].monster_list
end

function Map:Fight(node)
  if RecordedFight.IsOn() then return end
  local heroes, enemies = {}, {}
  for _, line in ipairs(Board.Fighters()) do
    local level, most = self:Blessed(Player.Find(line.hero))
    line.level, line.health, line.unhurt = level, math.ceil(most * self:Health(line.hero)), math.ceil(most)
    if line.health > 0 then heroes[#heroes + 1] = line end
  end
  if not heroes[1] then return Util.Notice("Everybody needs some soup first.") end
  for i, monster in ipairs(self:Monsters(node)) do
    enemies[i] = { hero = monster.hero_id, name = "Foe " .. i, level = self.level, place = kEnemyPlaces[i] }
  end
  Exploration.fight = { map = self, node = node.Id, heroes = heroes }
  local group = _G[self.sheets .. "Monster"][node.ObjectId].monster_group_id
  -- Who still waits there is asked from the map.
  Fights.Begin({ name = "Map", group = group, heroes = heroes, enemies = enemies }, nil, function() self:Enter() end)
end

--- Once it has been seen to its end.
local function Count(won)
  local fight = Exploration.fight
  if not fight then return end
  Exploration.fight = nil
  local record, standing = fight.map:Record(), false
  for _, line in ipairs(fight.heroes) do record.health[line.hero] = fight.map:Health(line.hero) * line.left end
  if record.wish == 3 then fight.map:Heal(0.25) end  -- also who could not come along
  for _, line in ipairs(fight.heroes) do standing = standing or record.health[line.hero] > 0 end
  if not standing then
    fight.map:Heal(kFullHealth)
    Util.Notice("Nobody stands. The inn sends some soup.")
  end
  if won then fight.map:Finish(fight.node) end
  Exploration.Changed()
end
FightResult.kinds.Map = {
  Gain = function(won)
    if not won then return { title = "They stay", says = "We did ask nicely.", learned = 0.03, coins = Player.Worth(120), gems = 0 } end
    local coins = Player.Worth(Exploration.coins)
    return { title = "It is yours now", says = "Nobody has seen the papers.", learned = 0.05, coins = coins, gems = 0 }
  end,
  Count = Count,
}

return Exploration
