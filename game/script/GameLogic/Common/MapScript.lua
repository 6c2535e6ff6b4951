-- The script of a map on the table: its places are tapped, and the panel before it hears of them.
return function(panel, count)
  local Map = {}
  function Map:OnShow() end
  for place = 1, count do
    Map["OnClick" .. place] = function()
      Util.Click()
      local shown = Game.Common.GameUIManager.GetInstance():GetPanel(panel)
      if shown then shown.object:GetComponent(LuaBehaviour):CallFunctionWithParams("Choose", { place }) end
    end
  end
  return Map
end
