-- Where fights take place: a round of sand inside a palisade, with people who would rather watch.
local land = use "scene/land"
local Put = land.Put

math.randomseed(11)
local scene = {
  land.Day({0, 0, 2}, 18, 0.02),
  land.Eye({0, 7.5, -13}, 24, 0, 38),
}
for x = -26, 26, 4 do
  for z = -12, 36, 8 do land.Add(scene, { Put("terrain/meadow", x, z, 0) }) end
end
land.Add(scene, { Object "ground" {  -- where one can walk; its top is as high as everybody is put down
  position = {0, -0.08, 0}, NavSurface { radius = 0.4 }, Put("terrain/sand", 0, 2, 0),
} })
land.Add(scene, { Put("terrain/lamp", -8, 8, 180), Put("terrain/lamp", 8, 8, 180) })
land.Add(scene, { Object "victorypose" { position = {0, 0, 3}, rotation = {0, 180, 0} } })  -- winners look this way
for i = 0, 15 do
  local angle = math.rad(i * 22.5)
  local x, z = 11 * math.cos(angle), 2 + 11 * math.sin(angle)
  if z > -6 then land.Add(scene, { Put("terrain/palisade", x, z, 90 - math.deg(angle)) }) end  -- open where we look from
end
land.Add(scene, land.Forest(-26, 26, 16, 34, 90, 0.3))
return Object "arena"(scene)
