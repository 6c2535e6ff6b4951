-- Where most fights take place: a round of sand inside a palisade, with people who would rather watch.
local field = use "scene/battleground"

math.randomseed(11)
local things = { {"terrain/lamp", -8, 8, 180}, {"terrain/lamp", 8, 8, 180} }
for x = -26, 26, 4 do
  for z = -12, 36, 8 do things[#things + 1] = {"terrain/meadow", x, z} end
end
for i = 0, 15 do
  local angle = math.rad(i * 22.5)
  local x, z = 11 * math.cos(angle), 2 + 11 * math.sin(angle)
  if z > -6 then things[#things + 1] = {"terrain/palisade", x, z, 90 - math.deg(angle)} end  -- open where we look from
end
field.Forest(things, 16, 110, 0.3)
return field.Of("arena", { fog = 0.02 }, { floor = { {"terrain/sand", 0, 2} }, things = things })
