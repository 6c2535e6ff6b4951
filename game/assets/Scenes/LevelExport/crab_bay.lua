-- The bay of crabs while the sea is out. It is always tea time.
local inn, land, field = use "scene/inn", use "scene/land", use "scene/battleground"
local Box, Ball, Cone, Add = inn.Box, inn.Ball, inn.Cone, inn.Add

math.randomseed(26)
local floor = { Box({160, 0.4, 42}, {0, -0.2, -12.6}, "#EAD6B4"), Box({160, 0.4, 3}, {0, -0.36, 9.6}, "#E0C596", {6, 0, 0}) }
for i = 0, 26 do  -- what the waves have left
  local x, z, turn = i * 3 - 40, 5.6 + 0.5 * math.sin(i * 1.1), 24 * math.cos(i * 1.1)
  floor[#floor + 1] = Box({3.4, 0.02, 0.2}, {x, 0, z}, "#DCC49A", {0, turn, 0})
end

local things = {
  {"terrain/tea_table", 7.6, 6.8, 0, 1.1}, {"terrain/palm", 11.2, 6.6, 30, 1.5}, {"terrain/palm", 13.4, 4.4, 150, 1.3},
  {"terrain/palm", -11.6, 6.2, 200, 1.5}, {"terrain/ship", -3.2, 17, 8, 1.1}, {"terrain/chest", -9, 6.6, 24, 1},
  {"terrain/rock", 16, 12, 0, 2.6}, {"terrain/rock", 19, 14, 70, 3.4}, {"terrain/rock", -16, 13, 20, 2.6},
  {"terrain/rock", 3, 13.4, 20, 1.2},
  {"terrain/palm", 18, 1, 30, 1.5}, {"terrain/palm", 21, -4, 230, 1.6}, {"terrain/palm", 26, 3, 130, 1.6},
}
field.Scatter(things, 90, {-16, 16, -9, 8}, function(x, z)
  local chance = math.random()
  if chance < 0.4 then return Cone({0.34, 0.2, 0.34}, {x, 0.06, z}, "#F4A7B2", {0, 0, 24}) end
  return chance < 0.75 and Ball({0.26, 0.14, 0.34}, {x, 0.03, z}, "#FFFBF0", nil, {0, math.random(0, 180), 0})
      or Ball({0.24, 0.14, 0.2}, {x, 0.03, z}, "#BCAFAE")
end)

return field.Of("crab_bay", {
  fog = 0.008, height = 50, sun = {0.62, 0.56, 0.46}, ambient = {0.50, 0.52, 0.58}, air = {0.86, 0.97, 0.95},
  sky = {0.30, 0.70, 0.86},
}, {
  floor = floor, things = things, land.Lake({0, -0.3, 68}, {160, 118}, {0.20, 0.74, 0.76, 1}, {0.56, 0.96, 0.88, 1}),
})
