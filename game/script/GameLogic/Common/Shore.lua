-- The shore at low tide: its sheets are ConfCollectingGame... What the mill and the saltworks make waits there, also while
-- nobody looks; each tide brings new flotsam.
require("GameLogic/Common/Exploration")

local kFlotsam, kLighthouse = 1, 8  -- kinds
local kTide = 12 * 3600 + 25 * 60   -- seconds
local kFlour = 30                   -- for the lighthouse
local kPrice = 10                   -- coins for a shell or some salt, on the first mile (Player.Worth)
local data = Game.Logic.CollectingGame.CollectingGameDataManager.GetInstance()
local logic = Game.Logic.CollectingGame.CollectingGameManager.GetInstance()

--- What the rows of ConfCollectingGameResBuild make: how many wait at most, and the seconds for one. A full mill is
--- more than the lighthouse wants, or one would have to come back every few minutes.
local works = { { name = "flour", most = 60, seconds = 20 }, { name = "salt", most = 60, seconds = 15 } }

--- Ships buy shells and salt as soon as they find the way.
local function Sell(map)
  local record, isLit = map:Record(), false
  for _, id in ipairs(record.done) do isLit = isLit or map.nodes[id].object_type == kLighthouse end
  local coins = Player.Worth(kPrice * ((record.has.shells or 0) + (record.has.salt or 0)))
  if not isLit or coins == 0 then return end
  record.has.shells, record.has.salt = 0, 0
  Player.Receive(coins)
  Util.Tell("A ship buys it all", "coin", coins)
end
local function Receive(map, name, count)
  local has = map:Record().has
  has[name] = (has[name] or 0) + count
  Sell(map)
end
local function Find(map, node, shells)
  Receive(map, "shells", shells)
  Util.Notice("{0} shells", shells)
  map:Finish(node.Id)
end

local function Light(map, node)
  local has = map:Record().has
  local flour = has.flour or 0
  if flour < kFlour then return Util.Notice("The lighthouse wants {0} flour more.", kFlour - flour) end
  has.flour = flour - kFlour
  map:Open(map:Around(node.Id, 6))
  map:Finish(node.Id)
  Sell(map)
end

Shore = Shore or Exploration.New {
  name = "shore", map = 1, first = 73, walker = 1003, level = 21, title = "Low tide", later = "The tide brings more",
  sheets = "ConfCollectingGame", data = data, logic = logic, events = { tap = 1511, stop = 1512, view = 1516 },
  Begin = function(map, record) data:InitData(map.map, map.map, record.open, record.done) end,
  kinds = {
    [kFlotsam] = { "GoldenBox", icon = "menu_chest", verb = "Open it", Do = function(map, node) Find(map, node, 12) end },
    [2] = { "Monster", icon = "menu_arena", name = "Somebody sits here", words = "They say it is their beach.",
      more = "The sea never heard of them.", verb = "Have a word", gifts = { { "coin", Exploration.coins } }, isFight = true,
      Do = function(map, node) map:Fight(node) end },
    [3] = { "Obstacle", icon = "place_barrier", verb = "Push", isShut = true,
      Do = function() Util.Notice("It does not move. There must be a crank.") end },
    [4] = { "Controller", icon = "place_crank", verb = "Turn it", Do = function(map, node) map:Turn(node) end },
    [7] = { "NPC", icon = "place_people", verb = "Say hello", Do = function(map, node) Find(map, node, 30) end },
    [kLighthouse] = { "TechBuild", icon = "lamp_on", verb = "Light it", flour = kFlour, Do = Light,
      CanWait = function(map) return (map:Record().has.flour or 0) < kFlour end },
    [9] = { "ResBuild", icon = { "flour", "salt" }, verb = "Set it going",
      Do = function(map, node)
        map:Record().made[node.ObjectId] = os.time()
        map:Finish(node.Id)
      end },
  },
}

--- The tide has been here since: what it took away is back. So is whoever fell, since there is no soup on the shore.
function Shore:OnEnter(record)
  record.health = {}
  local tide = os.time() // kTide
  if record.tide and record.tide ~= tide then self:Return { [kFlotsam] = true } end
  record.tide = tide
end
--- Seconds until the sea is back.
function Shore.Tide()
  return kTide - os.time() % kTide
end

--- How much waits at the works of that number, how much there is room for, and how far the next one is, from 0 to 1.
function Shore:Made(number)
  local made, work, now = self:Record().made, works[number], os.time()
  if not made[number] then return 0, work.most, 0 end
  made[number] = math.min(made[number], now)  -- somebody may have put the clock back
  local seconds = now - made[number]
  local count = math.min(seconds // work.seconds, work.most)
  return count, work.most, count == work.most and 1 or seconds % work.seconds / work.seconds, work.seconds
end
function Shore:Fetch(number)
  local count, most, _, seconds = self:Made(number)
  if count == 0 then return Util.Notice("There is nothing yet.") end
  local made = self:Record().made
  made[number] = count == most and os.time() or made[number] + count * seconds  -- the next one is on its way
  Receive(self, works[number].name, count)
  Exploration.Changed()
end

return Shore
