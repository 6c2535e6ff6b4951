-- Along the sea, to the bay of crabs. The planks are for who would rather not have sand in their boots.
local inn, road = use "scene/inn", use "scene/road"

local function Shells(length)
  local parts = {}
  for _ = 1, length * 2 do
    local x, z, chance = math.random() * length, math.random(-70, 96) / 10, math.random()
    if math.abs(z) > 2.4 then
      parts[#parts + 1] = chance < 0.5 and inn.Cone({0.34, 0.2, 0.34}, {x, 0, z}, "#F4A7B2", {0, 0, 24})
          or inn.Ball({0.26, 0.14, 0.34}, {x, -0.02, z}, "#FFFBF0", nil, {0, 360 * chance, 0})
    end
  end
  return parts
end

return road.Of("shore_road", {
  day = { sun = {0.64, 0.58, 0.48}, ambient = {0.50, 0.52, 0.58}, air = {0.86, 0.97, 0.95}, fog = 0.008 },
  colors = { ["#86AD5C"] = "#E6D0AA", ["#A9CC70"] = "#B9C48A" },
  paving = "terrain/boardwalk", grass = "terrain/dry_grass", flowers = 0, Litter = Shells, behind = {0, 0},
  edge = 10, water = {127, {0.20, 0.74, 0.76, 1}, {0.56, 0.96, 0.88, 1}},
  wayside = { {"terrain/rock", 1} },
  grounds = {
    { "palms", 3, trees = 0, things = {
      {"terrain/palm", 4, 7, 30, 1.4}, {"terrain/palm", 6, 8.4, 150, 1.2}, {"terrain/rock", 13, 12, 0, 2},
      {"terrain/palm", 19, 7.6, 200, 1.5},
    } },
    { "ship", 2, trees = 0, things = {
      {"terrain/ship", 13, 18, 8, 1}, {"terrain/chest", 6, 7.4, 24, 1}, {"terrain/palm", 20, 7, 90, 1.4},
    } },
    { "tea", 2, trees = 0, things = {
      {"terrain/tea_table", 11, 7.2, 0, 1.1}, {"terrain/palm", 14, 7.6, 30, 1.4}, {"terrain/rock", 4, 11, 20, 2.6},
      {"terrain/rock", 21, 13, 70, 3},
    } },
  },
  ways = { { "bridge", 1, brook = true }, { "path", 2, things = { {"terrain/palm", 2, 6, 0, 1.2} } } },
})
