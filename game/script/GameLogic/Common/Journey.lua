-- The journey into the hills: its sheets are ConfJourney... What one finds there is kept (Exploration).
require("GameLogic/Common/Exploration")

local kTraveller, kPedlar, kGateway = 1, 2, 3  -- rows of ConfJourneyNPC
local panels = Game.Common.GameUIManager.GetInstance()
local data, logic = Game.Logic.Journey.JourneyDataManager.GetInstance(), Game.Logic.Journey.JourneyLogic.GetInstance()

local function Find(map, node, worth)
  local coins = Player.Worth(worth)
  map:Finish(node.Id)
  Player.Receive(coins, 1)
  Util.Notice("{0} coins and a gem", Player.Write(coins))
end

local function Meet(map, node)
  if node.ObjectId == kTraveller then return Find(map, node, 270) end
  map:Finish(node.Id)
  if node.ObjectId == kPedlar then return panels:ShowPanel("journey_shop_panel", true, "", "", map) end
  require("GameLogic/Common/Shore"):Enter()
end

--- Soup and water come last while nobody needs them: each is there once.
local function IsEverybodyWell(map)
  for _, health in pairs(map:Record().health) do
    if health < 1 then return false end
  end
  return true
end

Journey = Journey or Exploration.New {
  name = "journey", map = 1, first = 145, walker = 1005, level = 20, title = "Hills behind the inn", later = "Tomorrow again",
  sheets = "ConfJourney", data = data, logic = logic, events = { tap = 1291, stop = 1292, view = 1296 },
  Begin = function(map, record) data:InitData(map.map, record.open, record.done, {}) end,
  kinds = {
    [1] = { "GoldenBox", icon = "menu_chest", verb = "Open it", gifts = { { "coin", 360 }, { "gem", 1 } },
      Do = function(map, node) Find(map, node, 360) end },
    [2] = { "Monster", icon = "menu_arena", name = "Somebody sits here", words = "They say it is their meadow.",
      more = "Nobody has seen the papers.", verb = "Have a word", gifts = { { "coin", Exploration.coins } }, isFight = true,
      Do = function(map, node) map:Fight(node) end },
    [3] = { "Obstacle", icon = "place_barrier", verb = "Push", isShut = true,
      Do = function() Util.Notice("It does not move. There must be a crank.") end },
    [4] = { "ObstacleController", icon = "place_crank", verb = "Turn it", Do = function(map, node) map:Turn(node) end },
    [7] = { "Buffstatue", icon = "place_shrine", verb = "Make a wish",
      Do = function(map, node) panels:ShowPanel("journey_wish_panel", true, "", "", { map = map, node = node }) end },
    [8] = { "Camp", icon = "place_camp", verb = "Stay the night", CanWait = IsEverybodyWell, heals = true,
      Do = function(map, node)
        map:Heal(1)
        map:Finish(node.Id)
      end },
    [9] = { "NPC", icon = { "place_people", "place_shop", "place_gateway" },
      verb = { "Say hello", "Say hello", "Go through" }, Do = Meet,
      Again = function(node) return node.ObjectId ~= kTraveller end,
      CanWait = function(_, node) return node.ObjectId == kGateway end },
    [10] = { "Spring", icon = "place_well", verb = "Drink", CanWait = IsEverybodyWell, heals = true,
      Do = function(map, node)
        map:Heal(0.5)
        map:Finish(node.Id)
      end },
  },
}

--- The day after all is done there, all but barriers, cranks and people begin anew: chests are full again, Odo has found
--- more to carry, and the meadows are claimed by others, who are as far as the line-up.
function Journey:OnEnter(record)
  Player.Today()
  if self:Share() == 1 and record.day ~= Player.day then
    self:Return { true, true, [7] = true, [8] = true, [10] = true }
    record.bought, record.health, record.wish = {}, {}, nil
    record.level = math.max(self.level, Player.WholeLevel())
  end
  record.day, self.level = Player.day, record.level or self.level
end

return Journey
