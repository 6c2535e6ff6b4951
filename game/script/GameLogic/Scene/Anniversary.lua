-- The inn's birthday: the cake, the presents and the wheel sound like their cards. Its panel says what each gives today.
local Anniversary = {}

for _, name in ipairs { "Cake", "Presents", "Wheel" } do
  Anniversary["OnClick" .. name] = function()
    Util.Click()
    local panel = Game.Common.GameUIManager.GetInstance():GetPanel("anniversary_main_panel")
    if panel then panel.object:GetComponent(LuaBehaviour):CallFunctionWithParams("Take", { name:lower() }) end
  end
end

require("GameLogic/Common/Voices").Join(Anniversary)
return Anniversary
