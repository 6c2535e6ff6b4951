-- One of the player's heroes in all that they can wear. A script shows the right one (Outfits.Dress). On a layer of its own a
-- finger meets them. "_sits" is a pose.
return function(name, x, z, turn, scale, pose, layer, isHidden)
  scale = scale or 1
  local guest = { active = not isHidden, position = {x, 0, z}, rotation = {0, turn, 0}, scale = {scale, scale, scale} }
  for _, look in ipairs((use "scene/looks").all) do
    if look[1] == name then
      local of = pose and "figure/" .. name .. "/" .. look[2] .. pose or look[3]
      guest[#guest + 1] = Object(look[2]) { active = look[2] == name, Instance { of = of } }
    end
  end
  if layer then guest.layer, guest[#guest + 1] = layer, Collider { center = {0, 0.9, 0}, size = {1.4, 1.8, 1.4} } end
  return Object(name)(guest)
end
