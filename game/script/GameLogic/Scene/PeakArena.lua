-- The stones on the peak. A plus over a free one leads to the line-up.
local PeakArena = {}

for place = 1, 5 do
  PeakArena["OnClickAdd" .. place] = function()
    Util.Click()
    Game.Common.GameUIManager.GetInstance():ShowPanel("hero_formation_panel", true)
  end
end

return PeakArena
