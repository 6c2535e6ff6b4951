-- Through the old wood, to the cave. It rustles. Mostly it is leaves.
local inn, road = use "scene/inn", use "scene/road"

local tones = {"#B5652F", "#C98438", "#9C4A34", "#D39A45"}
local function Leaves(length)
  local parts = {}
  for i = 1, length * 14 do
    local x, z, size = math.random() * length, math.random(-70, 96) / 10, 0.26 + 0.2 * math.random()
    local turn = {math.random(-8, 8), math.random(0, 180), 0}
    if math.abs(z) > 2.2 then parts[#parts + 1] = inn.Box({size, 0.03, size * 0.7}, {x, -0.04, z}, tones[i % 4 + 1], turn) end
  end
  return parts
end

return road.Of("autumn_road", {
  day = { sun = {0.84, 0.64, 0.44}, ambient = {0.56, 0.50, 0.60}, air = {0.62, 0.44, 0.40}, fog = 0.022 },
  colors = {
    ["#86AD5C"] = "#84714F", ["#A9CC70"] = "#B08A4C", ["#FFF0B8"] = "#D93A4A", ["#F4A7B2"] = "#FBF0DA",
    ["#E0993F"] = "#C9582F", ["#CF7A35"] = "#A8402E", ["#EBB052"] = "#DD7F36",
    ["#D8B98C"] = "#B59A7C", ["#C9A578"] = "#A3876A", ["#E6CDA4"] = "#C7B094",
  },
  grass = "terrain/dry_grass", Litter = Leaves, behind = {44, 0.8},
  wayside = { {"terrain/boulder", 2}, {"terrain/stump", 1}, {"terrain/rock", 1} },
  grounds = {
    { "wood", 3, trees = 42, oaks = 0.85, things = {
      {"terrain/boulder", 7, 7.4, 20, 3, room = 3}, {"terrain/boulder", 18, 9, 0, 4.4, room = 3.4},
    } },
    { "cave", 3, trees = 34, oaks = 0.8, things = {
      {"terrain/cave", 12, 9.6, 0, 1, room = 6.4}, {"terrain/boulder", 19, 7, 0, 2.6, room = 2},
      {"terrain/mushroom", 5, 7, 0, 0.6, room = 1.4},
    } },
    { "rocks", 2, trees = 34, oaks = 0.8, things = {
      {"terrain/boulder", 4, 8.6, 0, 4.6, room = 3.4}, {"terrain/boulder", 8, 10.6, 40, 6, room = 4},
      {"terrain/boulder", 15, 8, 0, 3.4, room = 3}, {"terrain/rock", 20, 6.8, 20, 1.4, room = 2},
    } },
  },
  ways = {
    { "bridge", 1, brook = true }, { "path", 2, things = { {"terrain/boulder", 2, 4.6, 60, 1.8, room = 2} } },
  },
})
