-- What the long road grows from: grounds of 24 m, where monsters wait, and short ways of 4 m between them. All lead
-- along +x. A piece begins at its origin and goes on at "end".
local shapes, land = use "shapes", use "scene/land"
local kGround, kWay = 24, 4
local kNear, kFar = -9.8, 41.8  -- as deep as the land is

local function Box(length, from, to)
  return { "grass", "box", {length, 0.40, to - from}, {length / 2, -0.26, (from + to) / 2}, "#86AD5C" }
end

--- Where one can walk.
local function Floor(length, paved)
  local things = { Box(length, kNear, -1.8), Box(length, 1.8, 9.8) }
  for i = 0, paved - 1 do things[#things + 1] = {"terrain/road", 4 * i + 2, 0, i % 2 * 180} end
  return shapes.Group("floor", "Terrain", things)
end

--- Grass and flowers, and a forest behind them that leaves room for `others`.
local function Plants(length, trees, oaks, others)
  local things = { Box(length, 9.8, kFar) }
  for _ = 1, length * 2 do
    local x, z = 0.4 + math.random() * (length - 0.8), math.random(-90, 160) / 10
    if math.abs(z) > 2.4 then
      local size = 0.7 + 0.6 * math.random()
      things[#things + 1] = math.random() < 0.6
          and { "tuft", "cone", {0.20 * size, 0.36 * size, 0.20 * size}, {x, 0.06, z}, "#A9CC70", turn = {0, 0, math.random(-14, 14)} }
          or { "flower", "ball", {0.15 * size, 0.15 * size, 0.15 * size}, {x, 0.02, z}, math.random() < 0.5 and "#FFF0B8" or "#F4A7B2" }
    end
  end
  local places = {}
  for _, other in ipairs(others) do
    things[#things + 1] = other
    places[#places + 1] = {other[2], other[3], other.room or 1}
  end
  for _ = 1, 9000 do
    if trees == 0 then break end
    local x, z = 0.9 + math.random() * (length - 1.8), 6.4 + math.random() ^ 1.3 * 19
    local free = true
    for _, place in ipairs(places) do free = free and (x - place[1]) ^ 2 + (z - place[2]) ^ 2 > place[3] ^ 2 end
    if free then
      places[#places + 1] = {x, z, 1.75}
      trees = trees - 1
      things[#things + 1] = {
        math.random() < oaks and "terrain/oak" or "terrain/pine", x, z, math.random(0, 359), 0.75 + 0.6 * math.random(),
      }
    end
  end
  return shapes.Group("plants", "Plant", things)
end

--- Turned as the road goes; a point of a piece.
local function Point(name, x, fields)
  fields = fields or {}
  fields.position = {x, 0, 0}
  return Object(name)(fields)
end

local function Piece(name, length, next, parts)
  land.Add(parts, {
    SceneNode {
      limitBounds = { center = {length / 2, 2, 16}, extents = {length / 2, 8, 26} },
      basePoints = {"begin"}, connectPoints = {"end"},
    },
    Point("begin", 0, { ConnectPoint {} }),
    Point("end", length, { ConnectPoint { optionalSets = {next} } }),
  })
  return Object(name)(parts)
end

--- Heroes take their places at "Node_battle"; monsters come to "PointCreateMonster" and look at them.
local function Ground(name, trees, oaks, others, more)
  land.Add(others, { {"terrain/lamp", 4, 2.5, 180}, {"terrain/lamp", 12, 2.5, 180}, {"terrain/lamp", 20, 2.5, 180} })
  local parts = {
    GenMonsterNode {}, Floor(kGround, 6), Plants(kGround, trees, oaks, others),
    Point("Node_battle", 8.5), Point("PointCreateMonster", 14, { rotation = {0, 90, 0} }),
    -- Each time it is needed it looks different beside the road.
    Object "near" { AreaFill { initSet = "wayside", origin = {3, 0, -5.4}, gap = {6.2, 0, 0}, num = {4, 1, 1} } },
    Object "far" { AreaFill { initSet = "wayside", origin = {2, 0, 4.6}, gap = {5.4, 0, 0}, num = {4, 1, 1} } },
  }
  land.Add(parts, more or {})
  return Piece(name, kGround, "ways", parts)
end

local function Way(name, floor, plants)
  return Piece(name, kWay, "grounds", { floor, plants })
end

--- A brook crosses the land.
local function Brook()
  local things = { { "water", "box", {2.8, 0.2, kFar - kNear}, {2, -0.44, 16}, "#4FA3A5" } }
  for i = 0, 1 do
    local x = 0.35 + 3.3 * i
    things[#things + 1] = { "bank", "box", {0.7, 0.5, kFar - kNear}, {x, -0.31, 16}, "#86AD5C" }
    things[#things + 1] = { "sand", "box", {0.5, 0.3, kFar - kNear}, {x + 0.4 - 0.8 * i, -0.36, 16}, "#C9A578", turn = {0, 0, 24 - 48 * i} }
  end
  for z = -8, 22, 3 do
    local size = 0.3 + 0.4 * math.random()
    things[#things + 1] = {
      "stone", "ball", {size * 1.3, size * 0.7, size}, {1.2 + 1.6 * math.random(), -0.34, z + math.random()}, "#A39CA8",
    }
  end
  return shapes.Group("brook", "Plant", things)
end

return { Floor = Floor, Plants = Plants, Ground = Ground, Way = Way, Brook = Brook, Box = Box, Length = kGround }
