-- The town can stand behind the main screen instead of the road: its houses lead to everything else. It stays behind
-- whatever covers that screen, until the way leads to another map.
require("GameLogic/Common/IdleBattle")
require("GameLogic/Common/Stage")
Town = Town or { part = 0, isShown = false }  -- 0: the town, 1: the wild outside its fence

local kScene = "Prefab/AvatarScene/main_city"
local GELoadSceneStart = 2

--- Whenever the main screen appears.
function Town.Show()
  if not Player.isInTown then return end
  if not Town.isShown then Stage.Enter() end
  Town.isShown = true
  MainInterface.StaticShow(kScene, Town.part)
end
function Town.Hide()
  if not Town.isShown then return end
  Town.isShown = false
  MainInterface.StaticHide()
  Stage.Leave()
end
Game.Common.Events.ClientEventManager.GetInstance():RegisterEvent(GELoadSceneStart, Town.Hide)

--- Into the town, then out of its gate, and back to the road.
function Town.Go()
  if Util.IsDoubled("town") then return end
  if not Player.isInTown then
    Player.isInTown, Town.part = true, 0
  elseif Town.part == 0 then
    Town.part = 1
  else
    Player.isInTown = false
  end
  Player.Save()
  if Player.isInTown then Town.Show() else Town.Hide() end
end

--- Out of a panel and onto the road.
function Town.SetOut(panel)
  Player.isInTown = false
  Player.Save()
  Game.Common.GameUIManager.GetInstance():ShowPanel(panel, false)
  Town.Hide()
  IdleBattle.Start()
end

return Town
