-- Heroes who may still live by the road: nobody meets them here before they have joined. Each is { figure, x, z, turn, scale }.
local Put = (use "scene/land").Put

return function(layer, guests)
  local figures, names = {}, {}
  for i, guest in ipairs(guests) do
    figures[i], names[guest[1]] = Put("figure/" .. guest[1], table.unpack(guest, 2)), guest[1]
  end
  return Object "guests" {
    layer = layer,
    LuaBehaviour { scriptShortPath = "GameLogic/Scene/Guests", luaVals = (use "UI/page").Values(names) },
    table.unpack(figures),
  }
end
