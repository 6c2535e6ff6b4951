-- The town can stand behind the main screen instead of the road: its houses lead to everything else. It stays behind
-- whatever covers that screen, until the way leads to another map.
require("GameLogic/Common/BoardGame")
require("GameLogic/Common/IdleBattle")
require("GameLogic/Common/Stage")
Town = Town or { part = 0, isShown = false }  -- 0: the town, 1: the wild outside its fence

local kScene = "Prefab/AvatarScene/main_city"
local GELoadSceneStart, GELoadSceneEnd = 2, 3
local events = Game.Common.Events.ClientEventManager.GetInstance()

--- What waits behind its doors (MainCity) once a day, by the names in Player.treats.
Town.treats = {
  Market = { "cake", "presents", "wheel" }, Guild = { "soup", "shop" }, Bay = { "bay" },
  Smithy = { "altar", "awaken", "union", "crystal", "artifact", "board" },
}
--- New players hear of one thing after the other: from which mile on, in which words and with which picture. No number asks
--- for it before.
Town.news = {
  Beacon = { 37, "There is oil for the great lamp. See who comes.", "oil" },
  Market = { 38, "It is the inn's birthday. There is cake in the town.", "cake" },
  Guild = { 39, "The guild has soup. Every day, in the town.", "soup" },
  Smithy = { 40, "Something hums in the cellar, below the town.", "star" },
  Bay = { 42, "Somebody has dug in the treasure bay. Not deep enough.", "shell" },
}
function Town.IsKnown(door)
  return Player.mile >= Town.news[door][1]
end

--- Whether one of them still does. The board does until the last throw, and the bay until its treasure is found.
function Town.Waits(treat)
  Player.Today()
  local taken = Player.treats[treat]
  if treat == "board" then return BoardGame.Left() > 0 end
  return not taken or type(taken) == "table" and not taken[Player.dug]
end
--- How many do, behind one door or all.
function Town.Waiting(door)
  local count = 0
  for behind, treats in pairs(Town.treats) do
    for _, treat in ipairs(treats) do
      if (door or behind) == behind and Town.IsKnown(behind) and Town.Waits(treat) then count = count + 1 end
    end
  end
  return count
end

--- Whenever the main screen appears. A map that is still to come would bring its air into the town.
function Town.Show()
  if not Player.isInTown or MapManager.GetInstance().isLoading then return end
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
events:RegisterEvent(GELoadSceneStart, function()
  if Town.isSettingOut then Game.Common.GameUIManager.GetInstance():ReturnMainUIScene() end
  if Town.isSettingOut or not IdleBattle.IsHere() then Town.Hide() end  -- the road behind it may begin anew
  Town.isSettingOut = false
end)
events:RegisterEvent(GELoadSceneEnd, function()
  if Game.Common.GameUIManager.GetInstance():IsPanelVisible("menu_panel") then Town.Show() end
end)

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

--- Out of all panels and onto the road. They stay until it is covered, since nobody is on it meanwhile.
function Town.SetOut()
  if Util.IsDoubled("setting out") then return end
  Player.isInTown, Town.isSettingOut = false, true
  Player.Save()
  IdleBattle.Start()
end

return Town
