-- The player's heroes, in what they wear: nobody meets them here before they have joined. Each is { figure, x, z, turn, scale }.
-- Whoever is `late` is hidden until the script knows.
return function(layer, guests)
  local figures, names = {}, {}
  for i, guest in ipairs(guests) do
    local name, x, z, turn, scale = table.unpack(guest, 1, 5)
    figures[i], names[name] = (use "scene/guest")(name, x, z, turn, scale, nil, layer, guest.late), name
  end
  return Object "guests" {
    layer = layer,
    LuaBehaviour { scriptShortPath = "GameLogic/Scene/Guests", luaVals = (use "UI/page").Values(names) },
    table.unpack(figures),
  }
end
