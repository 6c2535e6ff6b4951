-- Along the river, to the Toll bridge. Every brook wants to see it.
local road = use "scene/road"

return road.Of("river_road", {
  day = { air = {0.86, 0.90, 0.84} },
  edge = 10.2, water = {25, {0.20, 0.54, 0.58, 1}, {0.42, 0.74, 0.70, 1}}, forest = {25.6, 12}, behind = {30, 0.3},
  grounds = {
    { "bank", 3, trees = 30, oaks = 0.2, things = {
      {"terrain/oak", 3, 8, 0, 0.9}, {"terrain/pine", 15, 8.4, 0, 0.9}, {"terrain/rock", 9, 10.6, 20, 1.2},
      {"terrain/bush", 20, 8, 0, 1.3},
    } },
    { "ferry", 2, trees = 30, oaks = 0.5, things = {
      {"terrain/cottage", 8, 7.8, 10, 1.1}, {"terrain/barrel", 10.8, 6.8, 0, 1}, {"terrain/ship", 17, 15, 8, 0.7},
    } },
    { "toll", 2, trees = 30, oaks = 0.3, things = {
      {"terrain/barrier", 14, 5.6, 0, 0.9}, {"terrain/chest", 15.6, 6, -14, 0.9}, {"terrain/pine", 6, 8.6, 0, 1},
    } },
    { "palisade", 1, trees = 30, oaks = 0.3, camp = true },
  },
  ways = { { "bridge", 4, brook = true }, { "path", 1, things = { {"terrain/rock", 2, 3.4, 60, 0.7} } } },
})
