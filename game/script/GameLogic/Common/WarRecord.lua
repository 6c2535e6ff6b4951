-- What happens in a guild war, from its first minute to its last. The game server would tell; here each war follows from
-- its number, and what the player sends joins it.
--
--   WarRecord.Load(war, season)   { { time, camp, from = {corner, point}, to = {corner, point}, wins }, ... }
--   WarRecord.At(fights, time)    whose each stronghold is then, and how it stands
WarRecord = WarRecord or {}

WarRecord.kSeconds, WarRecord.kRepair, WarRecord.kFight = 3600, 270, 40  -- a war, repairs, a fight
local kCorners, kPoints, kFights = 4, 5, 90
local helper = Game.Logic.Gvg.GvgHelper

--- The same numbers for the same war, on every device.
local function Dice(seed)
  local state = seed * 2654435761 % 4294967296
  return function(most)
    state = (state * 1664525 + 1013904223) % 4294967296
    return state // 65536 % most + 1
  end
end

local function Make(war)
  local roll, fights = Dice(war), {}
  for i = 1, kFights do
    local camp, to = roll(kCorners), { roll(kCorners), roll(kPoints - 1) }  -- nobody storms a keep
    fights[i] = {
      time = (i - 1) * WarRecord.kSeconds // kFights + roll(20), camp = camp, from = { camp, roll(kPoints) - 1 }, to = to,
      wins = roll(5) > 2,
    }
  end
  return fights
end

-- --- On the disk ------------------------------------------------------------------------------------------------------

local function Write(fights)
  local lines = {}
  for i, fight in ipairs(fights) do
    lines[i] = string.format("%d %d %d %d %d %d %d", fight.time, fight.camp, fight.from[1], fight.from[2], fight.to[1],
      fight.to[2], fight.wins and 1 or 0)
  end
  return #fights .. "\n" .. table.concat(lines, "\n") .. "\n"
end

--- Nothing for a file that is not whole.
local function Read(text)
  local fights, count = {}, nil
  for line in text:gmatch "([^\n]*)\n" do
    if not count then
      count = math.tointeger(tonumber(line))
      if not count then return end
    else
      local parts = {}
      for part in line:gmatch "%d+" do parts[#parts + 1] = math.tointeger(tonumber(part)) end
      local time, camp, corner, point, toCorner, toPoint, wins = table.unpack(parts)
      if #parts ~= 7 or camp > kCorners or corner > kCorners or toCorner > kCorners or point >= kPoints or toPoint >= kPoints
          or camp * corner * toCorner == 0 then return end
      fights[#fights + 1] = {
        time = time, camp = camp, from = { corner, point }, to = { toCorner, toPoint }, wins = wins == 1,
      }
    end
  end
  return count == #fights and fights or nil
end

function WarRecord.Load(war, season)
  helper.CheckReplayCache(season)
  local path = helper.GetReplayCachePath("war_" .. war, 1)
  local file = io.open(path, "rb")
  local text = file and file:read("a")
  if file then file:close() end
  local known = text and Read(text)
  if known then return known end
  local fights = Make(war)
  -- A full disk costs the next visit a moment, and nothing else.
  pcall(FileUtility.CreateDirWithFileName, path)
  FileUtility.SafelyWriteFile(path, Write(fights))
  return fights
end

-- --- How it stands ----------------------------------------------------------------------------------------------------

--- { points = for each guild, strongholds = for each corner and point { camp, soldiers, repaired, fight } }
function WarRecord.At(fights, time)
  local state = { points = {}, strongholds = {} }
  for corner = 1, kCorners do
    state.points[corner], state.strongholds[corner] = 0, {}
    for point = 0, kPoints - 1 do
      state.strongholds[corner][point] = { camp = corner, soldiers = 2 + (corner * 3 + point * 2) % 4, repaired = 0 }
    end
  end
  local last = 0
  local function Count(now)  -- each stronghold pays by the minute
    for corner = 1, kCorners do
      for point = 0, kPoints - 1 do
        local camp = state.strongholds[corner][point].camp
        state.points[camp] = state.points[camp] + (now - last) / 12
      end
    end
    last = now
  end
  for _, fight in ipairs(fights) do
    if fight.time > time then break end
    local place, ends = state.strongholds[fight.to[1]][fight.to[2]], fight.time + WarRecord.kFight
    if place.camp ~= fight.camp and ends > time then
      place.fight = fight.camp
    elseif place.camp ~= fight.camp then
      Count(ends)
      place.soldiers = math.max(place.soldiers - 1, 1)
      if fight.wins then place.camp, place.soldiers, place.repaired = fight.camp, 3, ends + WarRecord.kRepair end
    else
      place.soldiers = math.min(place.soldiers + 1, 5)  -- friends are let in
    end
  end
  Count(math.max(time, last))
  return state
end

return WarRecord
