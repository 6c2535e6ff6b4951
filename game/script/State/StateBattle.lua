require("State/NewState")
require("GameLogic/Common/FightResult")
require("GameLogic/Common/Finger")

local events, panels = Game.Common.Events.ClientEventManager.GetInstance(), Game.Common.GameUIManager.GetInstance()
local GEFightOver, GEFightWillOver, GEShowPanel = 509, 522, 801
local kHeroes, kEnemies, kInView = 1, 2, -3.4  -- sides of a fight; metres from its middle to what the result leaves free

--- The result may have to be fetched first. Whoever cannot wait for it goes on without; others have left already, or
--- fight again.
local function SeeTheResult(map)
  StateBattle.isOver = false
  local maps = MapManager.GetInstance()
  local isOver = StateBattle.active and maps.sceneId == map and not maps.isLoading and not RecordedFight.IsOn()
  if not isOver or panels:IsPanelVisible("result_panel") then return end
  if panels:IsPanelVisible("tip_download_panel") then return Util.Later(1, function() SeeTheResult(map) end) end
  Fights.Leave()
end

--- What was won counts before the result shows, since the player may leave the game meanwhile; and once, since a fight that
--- is skipped during a film ends twice.
local function Count()
  local course = RecordedFight.course
  course.result = course.result or FightResult.Of(course.name, course.won)
end
local function OnShowPanel(event)
  if event:GetParam(0) == "cinema_panel" then Count() end  -- only won fights stop for a film
end

--- The winners are seen first, then comes the result: nobody turns back any more.
local function OnFightWillOver(event)
  StateBattle.isOver = not event:GetParam(0)  -- what was broken off has none
  if StateBattle.isOver then Count() end
  Util.Withdraw()
end

--- Whoever stays after a lost fight would be hidden by its result.
local function ShowWhoStays()
  local entities = Game.Logic.Entity.EntityManager.GetInstance()
  for _, hero in ipairs(entities:GetEntityList(kHeroes)) do entities:RemoveEntity(hero.entityId) end
  local others, middle = entities:GetEntityList(kEnemies), 0
  for _, other in ipairs(others) do middle = middle + other.position.x / #others end
  for _, other in ipairs(others) do other:SetPosition(other.position + Engine.Vector3(kInView - middle, 0, 0)) end
end

--- Once: the winners may still stand there, or somebody else fight, when their show ends.
local function ShowResult(won)
  local course = RecordedFight.course
  if not course.result or course.isSeen then return end
  course.isSeen = true
  if not won then ShowWhoStays() end
  Game.Common.Sound.SoundManager.GetInstance():PlaySound(won and "fair_won" or "fair_lost")
  panels:ShowPanel("result_panel", true, "", "", course.result)
  local map = MapManager.GetInstance().sceneId
  Util.Later(1, function() SeeTheResult(map) end)
end
--- `result`: 0 nobody, 1 the player's side, 2 the others
local function OnFightOver(event)
  ShowResult(event:GetParam(1) == 1)
end

StateBattle = StateBattle or NewState {
  OnEnter = function()
    events:RegisterEvent(GEShowPanel, OnShowPanel)
    events:RegisterEvent(GEFightWillOver, OnFightWillOver)
    events:RegisterEvent(GEFightOver, OnFightOver)
  end,
  OnExit = function()
    StateBattle.isOver = false
    events:UnRegisterEvent(GEShowPanel, OnShowPanel)
    events:UnRegisterEvent(GEFightWillOver, OnFightWillOver)
    events:UnRegisterEvent(GEFightOver, OnFightOver)
  end,
}

--- In each frame of a fight. Whoever has skipped it, or touches the screen after it, sees the result as soon as the winners.
function StateBattle.Update()
  if not StateBattle.isOver then return end
  local course = RecordedFight.course
  course.isSkipped = course.isSkipped or Finger.Now() == "began"
  local areThere = not RecordedFight.IsOn() and not panels:IsPanelVisible("skipsite_panel")
  if course.isSkipped and areThere then ShowResult(true) end
end
