-- The old road, as everybody knows it: a forest, ruins, and lamps.
local road = use "scene/road"

return road.Of("long_road", {
  grounds = {
    { "forest", 3, trees = 52, oaks = 0.2 }, { "oaks", 2, trees = 44, oaks = 0.75 },
    { "ruins", 2, trees = 40, oaks = 0.3, things = {
      {"terrain/arch", 9, 9, 14, 0.95, room = 4}, {"terrain/arch", 17, 12.5, 40, 0.8, room = 3},
      {"terrain/rock", 13.4, 7.2, 20, 1.1, room = 2},
    } },
    { "palisade", 2, trees = 38, oaks = 0.3, things = { {"terrain/stump", 12, 9, 0, 1, room = 5} }, camp = true },
  },
  ways = {
    { "bridge", 2, brook = true }, { "gate", 1, things = { {"terrain/broken_gate", 2, 0, 90, 1.45} } },
    { "path", 2, things = { {"terrain/rock", 2, 3.4, 60, 0.7} } },
  },
})
