-- Panels that have a stage of their own behind them. While one is shown, nobody sees the road.
require("GameLogic/Common/Player")
Stage = Stage or { shown = 0 }

local panels = Game.Common.GameUIManager.GetInstance()
local heads = { "phb_hpbar_panel", "hero_bubble_Panel", "head_name_panel" }  -- what hangs over those on the road

local function ShowRoad(isShown)
  TPCamera.GetInstance():SetActive(isShown)
  for _, name in ipairs(heads) do
    local panel = panels:GetPanel(name)
    if panel then panel.object.transform.localScale = isShown and Engine.Vector3(1, 1, 1) or Engine.Vector3(0, 0, 0) end
  end
end

--- Each Enter has its Leave.
function Stage.Enter()
  Stage.shown = Stage.shown + 1
  if Stage.shown == 1 then ShowRoad(false) end
end
function Stage.Leave()
  Stage.shown = Stage.shown - 1
  if Stage.shown == 0 then ShowRoad(true) end
end

--- Calls at once, or when the stage of that holder has arrived.
function Stage.WhenThere(holder, action)
  if AvatarSceneManager.GetInstance():GetAvatarScene(holder.avatarScenePrefabPath) then return action() end
  holder.OnLoadAvatarSceneComplete = action
end

return Stage
