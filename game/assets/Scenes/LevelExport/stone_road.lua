-- Over the moor, to the quiet stones. One walks more softly here, and does not know why.
local land, road = use "scene/land", use "scene/road"

local function Mist() return { land.Put("terrain/mist", 12, 4, 0, 0.7) } end

return road.Of("stone_road", {
  day = { sun = {0.78, 0.58, 0.52}, ambient = {0.54, 0.60, 0.66}, air = {0.66, 0.68, 0.74}, fog = 0.030 },
  night = { air = {0.38, 0.38, 0.52}, fog = 0.028 },
  colors = {
    ["#86AD5C"] = "#72897A", ["#A9CC70"] = "#8FA598", ["#FFF0B8"] = "#D9D4E6", ["#F4A7B2"] = "#B7A6CE",
    ["#D8B98C"] = "#A9A6A0", ["#C9A578"] = "#96948F", ["#E6CDA4"] = "#BDBAB4",
  },
  grass = "terrain/pale_grass", forest = {17, 14}, behind = {26, 0},
  wayside = { {"terrain/rock", 2} },
  grounds = {
    { "row", 3, trees = 24, oaks = 0, more = Mist(), things = {
      {"terrain/menhir", 3, 7.4, -10, 1.1}, {"terrain/menhir", 8, 8.4, 14, 1.3}, {"terrain/menhir", 13, 7.6, -6, 1},
      {"terrain/menhir", 18.4, 8.6, 10, 1.3},
    } },
    { "gates", 2, trees = 24, oaks = 0, more = Mist(), things = {
      {"terrain/arch", 6, 8.4, -12, 1.1}, {"terrain/arch", 13, 9.4, 8, 1.25}, {"terrain/menhir", 19, 8, 0, 1.2},
    } },
    { "moor", 2, trees = 26, oaks = 0, more = Mist(), things = {
      {"terrain/menhir", 6, 11, 0, 1.7}, {"terrain/rock", 10, 7, 30, 1.4}, {"terrain/menhir", 17, 8, 20, 1},
    } },
  },
  ways = {
    { "bridge", 1, brook = true }, { "gate", 1, things = { {"terrain/broken_gate", 2, 0, 90, 1.45} } },
    { "path", 2, things = { {"terrain/menhir", 2, 5, 0, 0.8} } },
  },
})
