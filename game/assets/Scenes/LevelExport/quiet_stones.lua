-- The quiet stones at dusk. They have seen better fights, and say nothing.
local inn, land, field = use "scene/inn", use "scene/land", use "scene/battleground"
local Add = inn.Add

math.randomseed(25)
local floor = { field.Ground("#6A8070") }
Add(floor, inn.Disc(20, 0.1, {0, -0.045, 1}, "#768C7C"))
Add(floor, inn.Disc(13, 0.1, {0, -0.04, 1}, "#849A88"))

for i = 0, 47 do  -- somebody has laid out a ring
  local x, z = 7.6 * math.sin(math.rad(i * 7.5)), 7.6 * math.cos(math.rad(i * 7.5))
  Add(floor, { inn.Box({0.7, 0.04, 0.42}, {x, 0, 1 + z}, i % 3 == 0 and "#B4B2AE" or "#A3A5A2", {0, i * 7.5, 0}) })
end

local things = {
  {"terrain/arch", -5.4, 10.4, -12, 1.25}, {"terrain/arch", 5.4, 10.4, 12, 1.25}, {"terrain/menhir", 0, 11.6, 0, 1.4},
  {"terrain/menhir", -10.4, 8, -40, 1.2}, {"terrain/menhir", 10.6, 7.6, 30, 1.3}, {"terrain/menhir", 13, 3, 70, 1.2},
  {"terrain/menhir", -13, 3.4, -60, 1.1}, {"terrain/menhir", 13.4, -2.4, 90, 1.2}, {"terrain/menhir", 18, 12, 0, 1.6},
  {"terrain/menhir", -18, 14, 0, 1.5}, {"terrain/menhir", 22, 1, 60, 1.6}, {"terrain/rock", -8, 7.4, 0, 0.8},
}
field.Scatter(things, 260, {-20, 20, -9, 18}, function(x, z)
  return inn.Cone({0.18, 0.4, 0.18}, {x, 0.1, z}, "#8FA598", {0, 0, math.random(-14, 14)})
end, function(x, z) return x ^ 2 + (z - 1) ^ 2 > 50 end)
field.Forest(things, 22, 40, 0)

return field.Of("quiet_stones", {
  fog = 0.03, height = 26, sun = {0.86, 0.58, 0.50}, ambient = {0.54, 0.60, 0.66}, air = {0.66, 0.68, 0.74},
  sky = {0.50, 0.46, 0.60},
}, { floor = floor, things = things, land.Put("terrain/mist", 0, 3) })
