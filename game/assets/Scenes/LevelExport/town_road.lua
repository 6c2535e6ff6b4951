-- The street to the market. Whoever lives here has swept before the door.
local inn, fair, road = use "scene/inn", use "scene/fair/common", use "scene/road"

local tones = {"#B3A5A0", "#AA9C99", "#BDB0A8"}
local function Cobbles(length)
  local parts = {}
  for row = -5, 6 do
    for column = 0, length // 2 - 1 do
      local x, z = 1 + column * 2 + row % 2 * 0.5, row * 1.4 + 0.2
      if math.abs(z) > 2.3 then parts[#parts + 1] = inn.Box({1.92, 0.02, 1.32}, {x, -0.05, z}, tones[math.random(3)]) end
    end
  end
  return parts
end

--- Across the whole ground, from lamp to lamp.
local function Street(things)
  for x = 1, 17, 8 do inn.Add(things, fair.Cord({x, 3.5, 4.6}, {x + 8, 3.5, 4.6}, 0.5, 12, "flag", 1.2)) end
  for x = 1, 25, 8 do inn.Add(things, { inn.Round({0.12, 3.6, 0.12}, {x, 1.8, 4.6}, "#6B4A3C") }) end
  return things
end

return road.Of("town_road", {
  day = { sun = {0.68, 0.62, 0.54}, ambient = {0.52, 0.53, 0.60}, air = {0.86, 0.90, 0.94}, fog = 0.010 },
  colors = { ["#86AD5C"] = "#94868A", ["#A9CC70"] = "#9CB07A", ["#D8B98C"] = "#CDB59A", ["#C9A578"] = "#BDA386" },
  grass = false, flowers = 0, Litter = Cobbles, forest = {14, 16}, behind = {24, 1},
  wayside = { {"terrain/barrel", 2}, {"terrain/bush", 1} },
  grounds = {
    { "houses", 3, trees = 18, oaks = 1, things = Street {
      {"terrain/cottage", 3.4, 9.6, -4, 1.5}, {"terrain/cottage", 8.6, 10, 5, 1.6}, {"terrain/cottage", 14, 9.6, -3, 1.5},
      {"terrain/cottage", 19.4, 10, 4, 1.6},
    } },
    { "stalls", 3, trees = 18, oaks = 1, things = Street {
      {"terrain/market", 4.4, 7.4, 4, 1}, {"terrain/stall", 11, 7.4, 0, 1.1}, {"terrain/market", 17.4, 7.4, -4, 1},
      {"terrain/cottage", 8, 12, 0, 1.6}, {"terrain/cottage", 15, 12, 0, 1.6}, {"terrain/cottage", 21.4, 11, 0, 1.5},
    } },
    { "hall", 2, trees = 16, oaks = 1, things = Street {
      {"terrain/hall", 12, 11, 0, 0.9}, {"terrain/well", 5, 7.4, 0, 1}, {"terrain/cottage", 4, 11, 0, 1.5},
      {"terrain/cottage", 20, 10, 0, 1.6}, {"terrain/sentry_box", 16.4, 7, 0, 0.9},
    } },
  },
  ways = { { "lane", 1, things = { {"terrain/barrel", 2, 5.4, 0, 1} } } },
})
