-- One of the player's heroes in all that they can wear. A script shows the right one (Outfits.Dress).
return function(name, x, z, turn, scale)
  scale = scale or 1
  local guest = { position = {x, 0, z}, rotation = {0, turn, 0}, scale = {scale, scale, scale} }
  for _, look in ipairs((use "scene/looks").all) do
    if look[1] == name then guest[#guest + 1] = Object(look[2]) { active = look[2] == name, Instance { of = look[3] } } end
  end
  return Object(name)(guest)
end
