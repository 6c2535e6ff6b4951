-- The road that does not end: behind each gate somebody waits, and behind them is another gate.
require("GameLogic/Common/Player")
require("GameLogic/Common/FightResult")
require("GameLogic/Common/Fights")
EndlessRaid = EndlessRaid or {}

local kMap = 5       -- map (ConfScene)
local kLearned = 15  -- thousandths of a level, for each hero

--- Who waits, in turn: heroes (ConfHero), what they look like (ConfModel), and what they say.
local who = {
  { hero = 1002, outfit = 1, model = 112, name = "Sirelle's sister", words = "She never misses either.", more = "They ask who is better." },
  { hero = 2004, model = 204, name = "Strawjack", words = "The harvest is in. He is not.", more = "Nobody told him." },
  { hero = 2005, model = 205, name = "Rusty Squire", words = "Empty, and still on duty.", more = "He salutes. It squeaks." },
  { hero = 1001, model = 101, name = "Brannor's uncle", words = "He brought his own door.", more = "It is a bigger door." },
  { hero = 2006, model = 206, name = "Older Milestone", words = "It has counted you already.", more = "Twice." },
  { hero = 1010, outfit = 10, model = 120, name = "The other Duchess", words = "Owns the other pond.", more = "They write. It is not nice." },
  { hero = 1006, outfit = 2, model = 116, name = "Dally's brother", words = "He has a letter for this gate.", more = "It has to sign." },
  { hero = 1008, outfit = 4, model = 118, name = "Gable's neighbour", words = "Moved in last night.", more = "The gate is his garden now." },
  { hero = 1007, outfit = 3, model = 117, name = "Linden's aunt", words = "Her bees do talk.", more = "Mostly about you." },
  { hero = 1009, outfit = 9, model = 119, name = "Lady Velvet's twin", words = "Came for the gate's lamp.", more = "It is a very small lamp." },
}

--- The gate that the player stands before.
function EndlessRaid.Gate()
  return math.tointeger(Player.maps.gate) or 1
end
--- Who waits there, and what they guard.
function EndlessRaid.Who(gate)
  local waits = who[(gate - 1) % #who + 1]
  return waits, { { "coin", 80 + 8 * gate }, { "star", kLearned }, { "gem", 1 + gate // 10 } }
end
function EndlessRaid.Level(gate)
  return 14 + gate
end

function EndlessRaid.Knock()
  if RecordedFight.IsOn() then return end
  local gate = EndlessRaid.Gate()
  local waits = EndlessRaid.Who(gate)
  Fights.Again, Fights.Onward = EndlessRaid.Knock, EndlessRaid.Return
  RecordedFight.Show(Referee.Decide {
    name = "Gate", map = kMap, heroes = Board.Fighters(), boss = waits.name, lead = Fights.Lead(EndlessRaid.Level(gate)),
    enemies = {
      { hero = waits.hero, outfit = waits.outfit, name = waits.name, level = EndlessRaid.Level(gate), place = { 3, 0 } },
    },
  })
end

--- To the main screen, and through the gate when it is open.
function EndlessRaid.Return()
  IdleBattle.Visit("endless_raid_panel")
end

FightResult.kinds.Gate = {
  Gain = function(won)
    if not won then
      return { title = "The gate stays shut", says = "Change places, then knock again.", learned = 0.02, coins = 20, gems = 0 }
    end
    local _, gifts = EndlessRaid.Who(EndlessRaid.Gate())
    local coins, gems = gifts[1][2], gifts[3][2]
    return { title = "The gate is open", says = "There is another one.", learned = kLearned / 1000, coins = coins, gems = gems }
  end,
  Count = function(won)
    if won then Player.maps.gate, EndlessRaid.isOpen = EndlessRaid.Gate() + 1, true end
  end,
  Level = function() return EndlessRaid.Level(EndlessRaid.Gate()) end,
  Who = function() return "Next gate", EndlessRaid.Who(EndlessRaid.Gate()).name end,
}

return EndlessRaid
