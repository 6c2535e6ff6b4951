-- The road that does not end: behind each gate somebody waits, and behind them is another gate.
require("GameLogic/Common/Player")
require("GameLogic/Common/FightResult")
require("GameLogic/Common/Fights")
EndlessRaid = EndlessRaid or {}

local kBefore = 4            -- level of whoever would wait before the first gate
local kAlone = 10            -- levels more that one against all needs to be a match for them
local kFar, kBehind = 15, 7  -- levels below the line-up: gates farther down open by themselves, up to one so far down

--- Who waits, in turn: heroes (ConfHero), what they wear (ConfHeroOutfit), and what they say.
local who = {
  { hero = 1002, outfit = 1, name = "Sirelle's sister", words = "She never misses either.", more = "They ask who is better." },
  { hero = 2004, name = "Strawjack", words = "The harvest is in. He is not.", more = "Nobody told him." },
  { hero = 2005, name = "Rusty Squire", words = "Empty, and still on duty.", more = "He salutes. It squeaks." },
  { hero = 1001, name = "Brannor's uncle", words = "He brought his own door.", more = "It is a bigger door." },
  { hero = 2006, name = "Older Milestone", words = "It has counted you already.", more = "Twice." },
  { hero = 1010, outfit = 10, name = "The other Duchess", words = "Owns the other pond.", more = "They write. It is not nice." },
  { hero = 1006, outfit = 2, name = "Dally's brother", words = "He has a letter for this gate.", more = "It has to sign." },
  { hero = 1008, outfit = 4, name = "Gable's neighbour", words = "Moved in last night.", more = "The gate is his garden now." },
  { hero = 1007, outfit = 3, name = "Linden's aunt", words = "Her bees do talk.", more = "Mostly about you." },
  { hero = 1009, outfit = 9, name = "Lady Velvet's twin", words = "Came for the gate's lamp.", more = "It is a very small lamp." },
}

--- The gate that the player stands before.
function EndlessRaid.Gate()
  return math.tointeger(Player.maps.gate) or 1
end
--- Who waits there.
function EndlessRaid.Who(gate)
  return who[(gate - 1) % #who + 1]
end
function EndlessRaid.Level(gate)
  return kBefore + gate
end

--- Gates far below the line-up open by themselves, up to somebody who strikes back. Returns how many did; they pay nothing.
function EndlessRaid.Arrive()
  local gate, own = EndlessRaid.Gate(), Player.WholeLevel()
  if EndlessRaid.Level(gate) >= own - kFar then return 0 end
  Player.maps.gate, EndlessRaid.isOpen = own - kBehind - kBefore, true
  Player.Save()
  return Player.maps.gate - gate
end

function EndlessRaid.Knock()
  local gate = EndlessRaid.Gate()
  local waits, level = EndlessRaid.Who(gate), EndlessRaid.Level(gate) + kAlone
  Fights.Begin({
    name = "Gate", boss = waits.name, lead = Fights.Lead(level),
    enemies = { { hero = waits.hero, outfit = waits.outfit, name = waits.name, level = level, place = { 3, 0 } } },
  }, EndlessRaid.Knock, EndlessRaid.Return)
end

--- To the main screen, and through the gate when it is open.
function EndlessRaid.Return()
  IdleBattle.Visit("endless_raid_panel")
end

FightResult.kinds.Gate = {
  Gain = function(won)
    if not won then
      local says = "Change places, then knock again."
      return { title = "The gate stays shut", says = says, learned = 0.02, coins = Player.Worth(20), gems = 0 }
    end
    local coins, gems = Player.Worth(200), 1 + EndlessRaid.Gate() // 10
    return { title = "The gate is open", says = "There is another one.", learned = 0.015, coins = coins, gems = gems }
  end,
  Count = function(won)
    if won then Player.maps.gate, EndlessRaid.isOpen = EndlessRaid.Gate() + 1, true end
  end,
  Level = function() return EndlessRaid.Level(EndlessRaid.Gate()) end,
  Who = function() return "Next gate", EndlessRaid.Who(EndlessRaid.Gate()).name end,
}

return EndlessRaid
