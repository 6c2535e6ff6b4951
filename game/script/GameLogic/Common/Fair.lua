-- The village fair: the way there, from game to game and back to the road, and how well the player knows each level.
--
--   Fair.Finish { won = true, points = 1280, says = "I saw all of it." }  -- a game's panel, when its level is over
require("GameLogic/Common/IdleBattle")
require("GameLogic/Common/Lamp")
require("GameLogic/Common/Outfits")
require("GameLogic/Common/Player")
require("GameConfig/Data/ConfFairGame")
require("GameConfig/Data/ConfHeroAttribute")
require("GameConfig/Data/ConfOrgan")
require("GameConfig/Data/ConfRoom")
require("GameConfig/Data/ConfScene")
Fair = Fair or { game = ConfFairGame.keys[1], level = 1 }  -- what is played, or was played last

local kFair = 30  -- map (ConfScene)
local kTable = 23  -- type of maps, as is the next one
local kRun, kStartRun = 17, 2224  -- where a crowd runs, and the message that goes there
local kPrize, kDearer = 15, 5  -- tickets for the first clothes, and how many more each time
local kDrop = 5                -- for a drop of oil
local kBurst = 2  -- seconds until an effect goes that has no end of its own
local GELoadSceneStart, GELoadSceneEnd = 2, 3
local events = Game.Common.Events.ClientEventManager.GetInstance()
local panels = Game.Common.GameUIManager.GetInstance()
local maps = MapManager.GetInstance()
local net = Game.Common.Net.NetManager.GetInstance()
local invited = 0  -- friends, to all runs so far

--- Behind the doors to friends (ConfOrgan) wait two (ConfHeroAttribute); whoever joins the player comes along as well, in turn.
local function InviteFriends()
  local friends = { 2, 4 }
  for _, id in ipairs { 6, 7, 8, 9, 10, 17 } do
    if Player.Find(ConfHeroAttribute[id].hero_id) then friends[#friends + 1] = id end
  end
  for _, door in ipairs { 6, 7 } do
    ConfOrgan[door].addhero_id = friends[invited % #friends + 1]
    invited = invited + 1
  end
end

--- A run needs a host that knows who leads it; the client itself is one.
local function StartRun(map, level)
  Fair.isRunning = true
  InviteFriends()
  Game.Logic.CountMasterNew.BattleCore.GetInstance():BattleCoreStart(map, level, 0)
  maps.forceShowLoading = true  -- also on the same road, which is empty until they stand there
  local first = ConfRoom[level].hero_id
  net:Send(kStartRun, Message.Write {
    { 1, map }, { 2, { { 1, first }, { 2, ConfHeroAttribute[first].hero_id }, { 3, 1 }, { 4, 1 }, { 5, 1 } } },
  })
end
--- Whatever was played is over, also for those who still click on its panel.
local function GetUp()
  if Fair.isRunning then Game.Logic.CountMasterNew.BattleCore.GetInstance():Destory() end
  if Fair.table then Fair.table.isOver = true end
  Fair.table, Fair.isRunning = nil, false
end
local function GoTo(map, level)
  GetUp()
  net.enableLocalService = true
  if ConfScene[map].scene_type == kRun then return StartRun(map, level) end
  maps:LoadSceneById(map, function() end)
end

--- A game goes with its map, whoever has called the player away; its panel may stay a little longer.
events:RegisterEvent(GELoadSceneStart, function(event)
  local scene = ConfScene[event:GetParam(0)]
  if not scene or scene.scene_type ~= kRun then return GetUp() end
  if Fair.table then Fair.table.isOver, Fair.table = true, nil end
end)

--- The fair and its tables have an eye of their own.
events:RegisterEvent(GELoadSceneEnd, function(event)
  local scene = ConfScene[event:GetParam(0)]
  if not scene or scene.scene_type ~= kTable then return end
  TPCamera.GetInstance():SetActive(false)
  local eye = Engine.Scene.Find(scene.resource_name .. "/eye")
  if eye then eye:GetComponent(Engine.Camera).enabled = true end
end)

-- --- Levels ---------------------------------------------------------------------------------------------------------

--- How well the player knows a level: { points, lamps }, which are shown as stars.
function Fair.Best(game, level)
  return Player.fair.levels[game .. level] or { points = 0, lamps = 0 }
end
--- The first level that still has a dark lamp.
function Fair.Next(game)
  local levels = ConfFairGame[game].levels
  for level = 1, #levels do
    if Fair.Best(game, level).lamps == 0 then return level end
  end
  return #levels
end
function Fair.Lamps(game, level, points)
  local lamps = 0
  for _, needed in ipairs(ConfFairGame[game].levels[level].points) do
    if points >= needed then lamps = lamps + 1 end
  end
  return lamps
end
--- The points for the next star of a level, for whoever has so many lamps there; nil when there is none.
function Fair.Needed(game, level, lamps)
  return ConfFairGame[game].levels[level].points[lamps + 1]
end

-- --- The prizes -----------------------------------------------------------------------------------------------------

--- What hangs there: an outfit (ConfHeroOutfit), or none when the heroes have all; and what it costs in tickets. Then there
--- is a drop of oil. Somebody saves for it, so it stays until they have it, whoever joins meanwhile.
function Fair.Prize()
  local missing = Outfits.Missing()
  local outfit = missing[1]
  for _, id in ipairs(missing) do outfit = id == Player.fair.prize and id or outfit end
  Player.fair.prize = outfit
  return outfit, outfit and kPrize + kDearer * (Player.fair.prizes or 0) or kDrop
end
--- Takes it, for tickets.
function Fair.TakePrize()
  local outfit, price = Fair.Prize()
  Player.fair.tickets = Player.fair.tickets - price
  if outfit then
    Player.fair.prizes = (Player.fair.prizes or 0) + 1
    Outfits.Bring(outfit)
  else
    Player.oil = Player.oil + 1
  end
  Player.Save()
end

-- --- The ways -------------------------------------------------------------------------------------------------------

function Fair.Open()
  GoTo(kFair)
end
function Fair.Play(game, level)
  Fair.game, Fair.level = game, level
  if Fair.table and not Fair.isRunning and maps.sceneId == ConfFairGame[game].scene then return Fair.Sit(Fair.table) end
  GoTo(ConfFairGame[game].scene, level)
end
function Fair.Leave()
  GetUp()
  IdleBattle.Start()
end

local round = 0  -- rises each time that a level begins
local function Begin()
  round = round + 1
  Fair.table:Begin(Fair.level)
end

--- Whether a game's panel opens only now that the player is on the way to another map.
function Fair.IsLate()
  return maps.isLoading
end
--- Called by a game's panel when it opens: the level begins.
function Fair.Sit(panel)
  panels:ShowPanel("fair_result_panel", false)  -- of the last one
  Fair.table = panel
  local game = ConfFairGame[Fair.game]
  panel.title.text, panel.level.text = Say(game.name), Say(game.levels[Fair.level].name)
  Begin()
end
function Fair.Again()
  if Fair.table then Fair.Sit(Fair.table) end
end
--- Does something some seconds from now, unless the player has begun anew by then, or has left this panel.
function Fair.After(panel, seconds, action)
  local present = round
  Util.Later(seconds, function()
    if Fair.table == panel and round == present then action() end
  end)
end

--- What is played after a victory: the next level, then whatever has not been won, here before elsewhere. Returns its game
--- and level.
function Fair.Ahead()
  local game, keys = Fair.game, ConfFairGame.keys
  if Fair.level < #ConfFairGame[game].levels then return game, Fair.level + 1 end
  local first = 1
  for i, key in ipairs(keys) do first = key == game and i or first end
  for i = first, first + #keys - 1 do
    local other = keys[(i - 1) % #keys + 1]
    if Fair.Best(other, Fair.Next(other)).lamps == 0 then return other, Fair.Next(other) end
  end
  return keys[first % #keys + 1], 1
end

--- Who wins gets a ticket and lights a lamp on the road, and as much for each new star; the first one comes with the victory. A
--- game that celebrates first counts before that, since the player may leave, and one that goes on counts the same result again.
function Fair.Count(result)
  local key, counted = Fair.game .. Fair.level, result.tickets or 0
  local before = result.before or Fair.Best(Fair.game, Fair.level)
  if result.won then result.points = math.max(result.points, Fair.Needed(Fair.game, Fair.level, 0)) end
  result.lamps = result.won and Fair.Lamps(Fair.game, Fair.level, result.points) or 0
  result.more = result.won and before.lamps > 0 and result.points - before.points or 0  -- only wins are compared
  result.tickets = result.won and 1 + math.max(result.lamps - before.lamps, 0) or 0
  result.before, result.lit, result.oil = before, result.lit or 0, result.oil or 0
  if result.won then
    Player.fair.levels[key] = {
      points = math.max(result.points, before.points), lamps = math.max(result.lamps, before.lamps),
    }
    Player.fair.tickets = Player.fair.tickets + result.tickets - counted
    for _ = counted + 1, result.tickets do result.lit = result.lit + (IdleBattle.LightLamp() and 1 or 0) end
    if counted == 0 then result.oil = Lamp.Earn("fair") end
    Player.Save()
  end
  return result
end
--- Shows the result; counts it first when the game has not.
function Fair.Finish(result)
  if not result.tickets then Fair.Count(result) end
  Game.Common.Sound.SoundManager.GetInstance():PlaySound(result.won and "fair_won" or "fair_lost")
  panels:ShowPanel("fair_result_panel", true, "", "", result)
end

--- Plays a copy of an effect that waits in the scene under that name, at a place of the world; it goes by itself.
function Fair.Burst(name, place, size)
  local bursts = Engine.Scene.Find(ConfScene[ConfFairGame[Fair.game].scene].resource_name .. "/game/bursts")
  if not bursts then return end  -- the player has just chosen another game
  local maker = Engine.Scene.Clone(bursts.transform:Find(name).object, bursts)
  maker:SetActive(true)
  local effect = maker:GetComponentsBelow(EffectController)[1]
  if effect then  -- without network it may not be there
    effect.transform:SetParent(bursts.transform)
    effect.transform.position, effect.transform.localScale = place, Engine.Vector3(1, 1, 1) * (size or 1)
    if effect.endurence == 0 then effect.endurence = kBurst end
    effect:Play()
  end
  maker:Destroy()
end

--- A copy of one of the scene's levels, below `parent` if there is one. Nil, and back to the fair, when it did not come.
function Fair.SetOut(levels, level, parent)
  local template = levels.transform:Find("level" .. level)
  local copy = template and Engine.Scene.Clone(template.object, parent or levels)
  if copy then copy:SetActive(true) end
  if not copy or copy.transform.childCount == 0 then return Fair.Complain() end
  return copy
end
--- The level of this game cannot be read.
function Fair.Complain()
  Util.Tell("Somebody has sat on this level", "dial")
  Fair.Open()
end

return Fair
