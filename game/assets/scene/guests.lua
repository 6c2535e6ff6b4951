-- The player's heroes, in what they wear: nobody meets them here before they have joined. Each is { figure, x, z, turn, scale }.
return function(layer, guests)
  local figures, names = {}, {}
  for i, guest in ipairs(guests) do figures[i], names[guest[1]] = (use "scene/guest")(table.unpack(guest)), guest[1] end
  return Object "guests" {
    layer = layer,
    LuaBehaviour { scriptShortPath = "GameLogic/Scene/Guests", luaVals = (use "UI/page").Values(names) },
    table.unpack(figures),
  }
end
