-- The war of the guilds over a quilt: a new one begins each hour, and the player's guild is the first. One watches it as
-- it goes, or back in time.
require("GameLogic/Common/Player")
require("GameLogic/Common/IdleBattle")
require("GameLogic/Common/Util")
require("GameLogic/Common/WarRecord")
GuildWar = GuildWar or { guilds = { "Late Supper", "Wet Socks", "Bee Friends", "Night Shift" } }

local kMap, kOwn, kCorners, kPoints = 13, 1, 4, 5  -- ConfScene; the player's guild
local kDelay, kMarch, kSeason = 2, 8, 7 * 24       -- seconds behind the server; the longest that is shown; hours
local kLate = 2                                    -- seconds; whoever is less late watches the present
GuildWar.gems = 15                                 -- for whoever has sent brooms to a war that is won
local GEUpdateMoney = 5
local events = Game.Common.Events.ClientEventManager.GetInstance()

function GuildWar.Enter()
  Game.Common.Net.NetManager.GetInstance().enableLocalService = true  -- which agrees to the map
  MapManager.GetInstance():LoadSceneById(kMap, function() end)
end
function GuildWar.Leave()
  IdleBattle.Start()
end

-- --- The clock --------------------------------------------------------------------------------------------------------

--- The fights of that war with those that the player has sent.
local function Load(war)
  local fights = WarRecord.Load(war, war // kSeason)
  local own = Player.maps.war
  if type(own) ~= "table" or own.number ~= war or type(own.sent) ~= "table" then own = { number = war, sent = {} } end
  Player.maps.war = own
  for _, fight in ipairs(own.sent) do fights[#fights + 1] = fight end
  table.sort(fights, function(a, b) return a.time < b.time end)
  return fights
end

--- Who has most at the end.
local function Winner(fights)
  local all, best = WarRecord.At(fights, WarRecord.kSeconds).points, 1
  for camp, points in ipairs(all) do
    if points > all[best] then best = camp end
  end
  return best
end
--- Tells whoever has seen a war how it ended, once, and pays for the brooms.
function GuildWar.Settle()
  local war = type(Player.maps.war) == "table" and math.tointeger(Player.maps.war.number)
  if not war or war >= os.time() // WarRecord.kSeconds then return end
  local winner = Winner(Load(war))
  local isPaid = winner == kOwn and Player.maps.war.sent[1]
  Player.maps.war = nil
  if not isPaid then return Util.Notice("The sun is down. {0} have the blanket.", Say(GuildWar.guilds[winner])) end
  Player.Receive(0, GuildWar.gems)
  Util.Tell("Your brooms have won the blanket", "gem", GuildWar.gems)
end

--- The scene is there.
function GuildWar.Show(scene)
  TPCamera.GetInstance():SetActive(false)  -- the map has its own
  GuildWar.scene, GuildWar.shown, GuildWar.target = scene, {}, nil
  GuildWar.Begin(os.time() // WarRecord.kSeconds)
end
function GuildWar.Hide()
  GuildWar.scene, GuildWar.clock = nil, nil
end

function GuildWar.Begin(war)
  local begin = war * WarRecord.kSeconds
  GuildWar.clock = nil  -- that of the war which is settled
  GuildWar.Settle()
  GuildWar.war, GuildWar.fights, GuildWar.last, GuildWar.behind = war, Load(war), 0, 0
  local clock = Game.Logic.Gvg.GvgTimeline(begin * 1000, (begin + WarRecord.kSeconds) * 1000)
  clock.OnLive, clock.LiveTimeDelay = os.time() < begin + WarRecord.kSeconds, kDelay * 1000
  clock.OnTimelineHeartbeat, clock.OnLiveHeartbeat = GuildWar.Beat, GuildWar.Beat
  clock.CurrentTime = clock.LiveTime
  clock.Enabled = true
  GuildWar.clock, GuildWar.scene.Timeline = clock, clock
  GuildWar.scene:ClearActorInstances()  -- who is still on the way was sent in the last war
  GuildWar.Draw()
end

function GuildWar.Beat()
  local clock, now = GuildWar.clock, os.time()
  local isOver = now >= (GuildWar.war + 1) * WarRecord.kSeconds + kDelay
  if clock.OnLive and (isOver or now < GuildWar.war * WarRecord.kSeconds) then  -- somebody may put the clock back
    return GuildWar.Begin(now // WarRecord.kSeconds)
  end
  -- Whoever watches the present still does after the device has slept.
  local wasLive = GuildWar.IsNow() and not clock.Paused
  if wasLive and clock.LiveTime - clock.CurrentTime > kLate then return GuildWar.Seek(1) end
  GuildWar.March()
  GuildWar.Draw()
end

--- Whether the player sees the present, which nobody can hurry.
function GuildWar.IsNow()
  return GuildWar.behind <= kLate
end
--- To another time of the war, from 0 to 1. Those on their way stay there when it is just a little later.
function GuildWar.Seek(share)
  local clock = GuildWar.clock
  clock.Percent = math.min(share, clock.MaxPercent)
  local passed = clock.CurrentTime - GuildWar.last
  if passed < 0 or passed > kMarch then GuildWar.scene:ClearActorInstances() end
  GuildWar.March()
  GuildWar.Draw()
end

-- --- The map ----------------------------------------------------------------------------------------------------------

--- Changes only what differs from what is shown.
function GuildWar.Draw()
  local scene, time = GuildWar.scene, GuildWar.clock.CurrentTime
  local state = WarRecord.At(GuildWar.fights, time)
  GuildWar.state = state
  for corner = 1, kCorners do
    for point = 0, kPoints - 1 do
      local place = state.strongholds[corner][point]
      local left = math.max(math.ceil(place.repaired - time), 0)
      local looks = table.concat({ place.camp, place.soldiers, place.repaired, left > 0 and 1 or 0, place.fight or 0 }, " ")
      local key = corner .. "_" .. point
      if GuildWar.shown[key] ~= looks then
        GuildWar.shown[key] = looks
        scene:SetPoint(corner, point, left > 0 and 1 or 0, place.camp, place.fight and -1 or place.soldiers, left,
          tostring(point + 1))
        scene:SetBattleMark(corner, point, place.fight or 0)
      end
    end
  end
  local awake = {}
  for boss = 0, 2 do
    if time > boss * WarRecord.kSeconds / 3 then awake[#awake + 1] = boss end
  end
  scene:SetBossGroup(awake)
  GuildWar.Point()
  events:PushEvent(GEUpdateMoney)  -- at which its panel shows everything anew
end

--- Those who set out since the last beat are seen on their way, unless time flies.
function GuildWar.March()
  local now, last = GuildWar.clock.CurrentTime, GuildWar.last
  GuildWar.last, GuildWar.behind = now, GuildWar.clock.LiveTime - now
  if now - last > kMarch then return end
  for i, fight in ipairs(GuildWar.fights) do
    if fight.time > last and fight.time <= now then
      GuildWar.scene:CreateActorInstances({ i, i }, { fight.camp, fight.camp }, { fight.from[1], fight.from[1] },
        { fight.from[2], fight.from[2] }, fight.to[1], fight.to[2])
    end
  end
end

-- --- What the player does ---------------------------------------------------------------------------------------------

--- Where one could go: strongholds of others where nobody fights.
local function IsOpen(corner, point)
  local place = GuildWar.state.strongholds[corner][point]
  return point > 0 and place.camp ~= kOwn and not place.fight
end

--- Marks them, or only the chosen one, as long as it is one of them.
function GuildWar.Point()
  local target = GuildWar.target
  if target and not IsOpen(target[1], target[2]) then target, GuildWar.target = nil, nil end
  for corner = 1, kCorners do
    local add, remove = {}, {}
    for point = 0, kPoints - 1 do
      local isMeant = IsOpen(corner, point) and (not target or target[1] == corner and target[2] == point)
      local key = "order" .. corner .. "_" .. point
      if GuildWar.shown[key] ~= isMeant then
        GuildWar.shown[key] = isMeant
        table.insert(isMeant and add or remove, point)
      end
    end
    if add[1] or remove[1] then GuildWar.scene:SetOrders(corner, add, remove) end
  end
end

function GuildWar.Choose(corner, point)
  local target = GuildWar.target
  GuildWar.target = not (target and target[1] == corner and target[2] == point) and { corner, point } or nil
  GuildWar.scene:LookAtPoint(corner, point)
  GuildWar.Draw()
end

--- The seconds for which those whom the player has sent are still busy, if anybody is. Somebody may have put the clock back.
function GuildWar.Busy()
  local sent = Player.maps.war.sent
  local last = sent[#sent]
  local passed = last and math.floor(GuildWar.clock.LiveTime) - last.time
  return passed and math.abs(passed) < WarRecord.kFight and WarRecord.kFight - math.max(passed, 0) or nil
end

--- Heroes of the player go there, now.
function GuildWar.Send()
  local clock, target, sent = GuildWar.clock, GuildWar.target, Player.maps.war.sent
  if not clock.OnLive then return Util.Notice("That war is over.") end
  if GuildWar.Busy() then return Util.Notice("Your brooms are on their way.") end
  local now = math.floor(clock.LiveTime)
  if target then  -- whoever looked back may have chosen what is ours by now
    clock.Paused = false
    GuildWar.Seek(1)
  end
  if not GuildWar.target then return Util.Notice("Where to? Touch a balloon on the map.") end
  local fight = { time = now + 1, camp = kOwn, from = { kOwn, 0 }, to = target, wins = true }
  sent[#sent + 1] = fight
  Player.Save()
  local words = Say("Your brooms have won number {0}", target[2] + 1)
  if fight.time + WarRecord.kFight <= WarRecord.kSeconds then
    Util.Later(WarRecord.kFight, function() Util.Tell(words, "crest") end)
  end
  local place = #GuildWar.fights + 1
  while place > 1 and GuildWar.fights[place - 1].time > fight.time do place = place - 1 end
  table.insert(GuildWar.fights, place, fight)
  GuildWar.target = nil
  GuildWar.Draw()
end

return GuildWar
