-- Keeps widgets at the left and right edge away from a notch.
SafeArea = SafeArea or {}

local config = Adapt.SafeAreaAdapterConfig

--- Moves them inwards as far as the screen asks for now; `panel` remembers how far they are.
function SafeArea.Apply(panel, left, right)
  local way = config.SafeAreaX - (panel.safeAreaX or 0)
  panel.safeAreaX = config.SafeAreaX
  if way == 0 then return end
  for _, widget in ipairs(left) do widget:Move({ x = way, y = 0 }) end
  for _, widget in ipairs(right) do widget:Move({ x = -way, y = 0 }) end
end

return SafeArea
