-- The player's heroes, in what they wear: nobody meets them here before they have joined. Each is { figure, x, z, turn, scale }.
local function Guest(name, x, z, turn, scale)
  scale = scale or 1
  local guest = { position = {x, 0, z}, rotation = {0, turn, 0}, scale = {scale, scale, scale} }
  for _, look in ipairs((use "scene/looks").all) do
    if look[1] == name then guest[#guest + 1] = Object(look[2]) { active = look[2] == name, Instance { of = look[3] } } end
  end
  return Object(name)(guest)
end

return function(layer, guests)
  local figures, names = {}, {}
  for i, guest in ipairs(guests) do figures[i], names[guest[1]] = Guest(table.unpack(guest)), guest[1] end
  return Object "guests" {
    layer = layer,
    LuaBehaviour { scriptShortPath = "GameLogic/Scene/Guests", luaVals = (use "UI/page").Values(names) },
    table.unpack(figures),
  }
end
