-- Where fights take place: local field = use "scene/battleground"
--
--   return field.Of("mill", { fog = 0.016, sun = {0.96, 0.74, 0.46} }, {
--     floor = { field.Ground "#CDB068" }, things = { {"terrain/mill", 5.6, 12.6, 0, 0.9} }, more objects
--   })
--
-- The look is that of land.Day. Floor and things are those of shapes.Group; what is walked on lies at a height of 0. We look
-- along +z, and heroes come from the left. All run about from x = -9 to 9 and z = -6 to 5: what is higher than a hand stands
-- behind that, and on the right, where bosses are seen who leave.
local shapes, land, inn = use "shapes", use "scene/land", use "scene/inn"

local function Of(name, look, parts)
  local floor = shapes.Group("floor", "Terrain", parts.floor, "material/ground")
  local things = shapes.Group("things", "Building", parts.things)
  parts.floor, parts.things = nil, nil
  return Object(name) {
    land.Day({0, 0, 2}, 18, look.fog, look),
    land.Eye({0, 7.5, -13}, 24, 0, 38),
    Object "ground" { NavSurface { radius = 0.4 }, floor },
    Object "victorypose" { position = {0, 0, 3}, rotation = {0, 180, 0} },  -- winners look this way
    things, table.unpack(parts),
  }
end

--- All the land there is, in one colour.
local function Ground(color) return inn.Box({160, 0.4, 120}, {0, -0.2, 30}, color) end

--- Small things that lie about, made by `Make(x, z)`, where `free(x, z)` says so. The area is left, right, near and far.
local function Scatter(list, count, area, Make, free)
  for _ = 1, count do
    local x, z = area[1] + math.random() * (area[2] - area[1]), area[3] + math.random() * (area[4] - area[3])
    if not free or free(x, z) then list[#list + 1] = Make(x, z) end
  end
  return list
end

--- A forest behind the fighters; how far away it begins, how many trees it has, and how many of them are oaks.
local function Forest(list, near, count, oaks)
  land.Add(list, land.Forest(-38, 44, near, near + 17, count, oaks, nil, function(...) return {...} end))
end

return { Of = Of, Ground = Ground, Scatter = Scatter, Forest = Forest }
