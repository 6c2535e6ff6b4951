-- Panels that have a stage of their own behind them. While it is seen, nobody sees the road.
require("GameLogic/Common/Player")
Stage = Stage or { shown = 0, isSeen = false }

local panels, stages = Game.Common.GameUIManager.GetInstance(), AvatarSceneManager.GetInstance()
local heads = { phb_hpbar_panel = true, hero_bubble_Panel = true, head_name_panel = true }  -- over those on the road
local GEShowPanel = 801

local function AdaptHeads(name)
  local panel = panels:GetPanel(name)
  if panel then panel.object.transform.localScale = Engine.Vector3(1, 1, 1) * (Stage.shown > 0 and 0 or 1) end
end
Game.Common.Events.ClientEventManager.GetInstance():RegisterEvent(GEShowPanel, function(event)
  if heads[event:GetParam(0)] then AdaptHeads(event:GetParam(0)) end
end)

local function IsThere()
  local square = AnniversaryAvatarSceneCamera.GetInstance().AnniversaryCamera
  return stages.currentAvatarScene ~= nil or square ~= nil and square.object.active
end
--- A stage may have to be fetched first.
local function Adapt()
  Util.Forget(Stage.waiting)
  local isSeen = Stage.shown > 0 and IsThere()
  Stage.waiting = Stage.shown > 0 and not isSeen and Util.Later(0.01, Adapt) or nil
  if isSeen == Stage.isSeen then return end
  Stage.isSeen = isSeen
  local road = TPCamera.GetInstance()
  road:SetActive(not isSeen)
  if isSeen then Stage.speeds = { road.rotateSpeed, road.scrollSpeed } end
  road.rotateSpeed, road.scrollSpeed = table.unpack(isSeen and { 0, 0 } or Stage.speeds)  -- fingers move the stage alone
end

local function Count(more)
  Stage.shown = Stage.shown + more
  for name in pairs(heads) do AdaptHeads(name) end  -- at once, or they would be seen over the stage for a moment
  Adapt()
end
--- Each Enter has its Leave.
function Stage.Enter() Count(1) end
function Stage.Leave() Count(-1) end

--- Whether the stage of that holder has arrived.
function Stage.Has(holder)
  return stages:GetAvatarScene(holder.avatarScenePrefabPath) ~= nil
end
--- Calls at once, or when it has.
function Stage.WhenThere(holder, action)
  if Stage.Has(holder) then return action() end
  holder.OnLoadAvatarSceneComplete = action
end

--- A map of places that are reached one after the other: what lies beyond has no colours yet, and no way leads there.
function Stage.OpenMap(holder, places, reached)
  local map = stages:GetAvatarScene(holder.avatarScenePrefabPath)
  map.isDraggable = true
  for place = 1, places do
    Stage.ShowColors(map, place, place <= reached)
    Stage.ShowWay(map, place, place < reached)
  end
  return map
end
--- Of a place and of what stands there by itself, such as the sails of a mill.
function Stage.ShowColors(map, place, isShown)
  map:SetItemGray(place, not isShown)
  local more = map.transform:Find("items/" .. place .. "/more/parts")
  if more then map:SetGray(more.object:GetComponent(Engine.Renderer), not isShown) end
end
--- From a place to the next.
function Stage.ShowWay(map, place, isShown)
  local way = map.transform:Find("items/" .. place .. "/way")
  if way then way.object:SetActive(isShown) end
end

return Stage
