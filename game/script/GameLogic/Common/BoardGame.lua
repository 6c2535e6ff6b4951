-- The board game in the cellar: two dice, three throws a day, and something from each field where one comes to rest, which is
-- about one level of a hero in all. Each day begins at home.
require("GameLogic/Common/IdleBattle")
require("GameLogic/Common/Player")
require("GameLogic/Common/Util")
BoardGame = BoardGame or {}

local kThrows, kFields = 3, 24
local kHops, kHop, kStep = 3, 0.11, 0.13  -- of the dice, and seconds for half of one and from field to field
local kFront = -0.9                       -- metres from the middle of a field to where the piece stands
local kRest = Engine.Vector3(0, 0.55, 0)  -- of a die
local kBoard = "Prefab/AvatarScene/board_game"
--- How a die lies that shows so many, in degrees.
local kFaces = { { 0, 0 }, { 90, 0 }, { 0, 90 }, { 0, -90 }, { -90, 0 }, { 180, 0 } }

--- What is found on a field: a picture, how much, and what one reads. Coins are those of the first mile (Player.Worth).
local kPlain = { "coin", 300, "Somebody sat here" }
local fields = {
  [1] = { "coin", 900, "Home. The others buy the soup" }, [3] = { "menu_chest", 2, "Something for the chest" },
  [7] = { "gem", 5, "Something glitters" }, [13] = { "oil", 1, "The beacon had some oil" },
  [15] = { "menu_chest", 2, "Something for the chest" }, [19] = { "coin", 700, "Sold at the market" },
  [20] = { "coin", 500, "A wish from the well" },
}
local Give = {
  coin = function(count) Player.Receive(count) end, gem = function(count) Player.Receive(0, count) end,
  oil = function(count) Player.oil = Player.oil + count end,
  menu_chest = function(count) Player.rewards = Player.rewards + count end,
}

local isBusy = false

local function At(board, field)
  local place = board:Find(("fields/Field%02d"):format(field)).localPosition
  return Engine.Vector3(place.x, place.y, place.z + kFront)
end
local function Board()
  return AvatarSceneManager.GetInstance():GetAvatarScene(kBoard).transform
end

--- How many throws are left today.
function BoardGame.Left()
  Player.Today()
  return kThrows - (Player.treats.throws or 0)
end

--- The piece stands where it was left today.
function BoardGame.Show()
  Player.Today()
  local board = Board()
  for path, place in pairs {
    ["fields/piece"] = At(board, Player.treats.field or 1), ["die1/cube"] = kRest, ["die2/cube"] = kRest,
  } do
    Engine.Tweens.KillAll(board:Find(path))  -- somebody may have left while it moved
    board:Find(path).localPosition = place
  end
  isBusy = false
end

--- Hops some times, and then shows its number.
local function Roll(die, number, hops, Land)
  local x, z = table.unpack(kFaces[hops > 0 and math.random(6) or number])
  die.localEulerAngles = Engine.Vector3(x, 0, z)
  if hops == 0 then return Land() end
  Engine.Tweens.LocalMove(die, kRest + Engine.Vector3(0, 0.5 * hops, 0), kHop, Engine.Ease.OutQuad, function()
    Engine.Tweens.LocalMove(die, kRest, kHop, Engine.Ease.InQuad, function() Roll(die, number, hops - 1, Land) end)
  end)
end
--- From field to field.
local function Walk(board, field, steps, Arrive)
  if steps == 0 then return Arrive() end
  field = field % kFields + 1
  Engine.Tweens.LocalMove(board:Find("fields/piece"), At(board, field), kStep, Engine.Ease.Linear, function()
    Walk(board, field, steps - 1, Arrive)
  end)
end

--- What it brings is counted at once: the player may leave before the piece arrives.
function BoardGame.Throw()
  if isBusy then return end
  if BoardGame.Left() == 0 then return Util.Tell("Tomorrow again", "dial") end
  local board, first, second, from = Board(), math.random(6), math.random(6), Player.treats.field or 1
  local field = (from + first + second - 1) % kFields + 1
  local icon, count, words = table.unpack(fields[field] or kPlain)
  if icon == "coin" then count = Player.Worth(count) end
  Player.treats.throws, Player.treats.field, isBusy = (Player.treats.throws or 0) + 1, field, true
  Give[icon](count)
  Player.Receive(0)
  Roll(board:Find("die2/cube"), second, kHops, function() end)
  Roll(board:Find("die1/cube"), first, kHops, function()
    Walk(board, from, first + second, function()
      isBusy = false
      Util.Tell(words, icon, count)
    end)
  end)
end

return BoardGame
