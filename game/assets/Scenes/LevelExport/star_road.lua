-- The last miles. On one side there is still grass.
local shapes, inn, land, road = use "shapes", use "scene/inn", use "scene/land", use "scene/road"

math.randomseed(28)
--- Beyond the edge, also below.
local function Stars()
  local stars = {}
  for _ = 1, 150 do
    local size = 0.08 + 0.24 * math.random() ^ 3
    local place = {24 * math.random(), math.random(-260, 160) / 10, math.random(180, 400) / 10}
    stars[#stars + 1] = inn.Ball({size, size, size}, place, "#FFE9C2", true)
  end
  return shapes.Group("stars", "SceneEffect", stars)
end

return road.Of("star_road", {
  seconds = {180, 420},
  day = {
    sun = {0.60, 0.50, 0.56}, ambient = {0.50, 0.46, 0.62}, air = {0.30, 0.26, 0.46}, fog = 0.006, sky = "material/sky_stars",
  },
  night = {
    sun = {0.34, 0.38, 0.60}, ambient = {0.40, 0.38, 0.56}, air = {0.17, 0.16, 0.32}, fog = 0.006, sky = "material/sky_stars",
  },
  colors = {
    ["#86AD5C"] = "#4F6C74", ["#A9CC70"] = "#6F9094", ["#FFF0B8"] = "#D9D4E6", ["#F4A7B2"] = "#A79BD0",
    ["#D8B98C"] = "#A3988F", ["#C9A578"] = "#8F857F", ["#E6CDA4"] = "#B8ADA3",
  },
  grass = "terrain/pale_grass", edge = 10.4, forest = {6.6, 3}, behind = {2, 0},
  wayside = { {"terrain/rock", 1} },
  grounds = {
    { "edge", 3, trees = 2, oaks = 0, more = { Stars() }, things = {
      {"terrain/rock", 8, 8.6, 0, 1.2, room = 2}, {"terrain/rock", 17, 9, 60, 1, room = 2},
    } },
    { "great_lamp", 2, trees = 1, oaks = 0, more = { Stars(), land.Put("terrain/lamplight", 11.4, 6.6, 0, 1.8) }, things = {
      {"terrain/last_lamp", 12, 7.4, 0, 0.8, room = 3},
    } },
    { "signpost", 1, trees = 2, oaks = 0, more = { Stars() }, things = { {"terrain/signpost", 13, 6.8, 10, 0.9, room = 2} } },
  },
  ways = { { "path", 1, things = { {"terrain/rock", 2, 5, 60, 0.7} } } },
})
