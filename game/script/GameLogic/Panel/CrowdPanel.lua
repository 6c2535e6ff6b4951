-- Follow me!: Brannor runs along the parade road, and a finger or keys lead him to one of the doors at each checkpoint. Their
-- courage is how strong they are together. ConfRoom says what stands on the way.
require("GameLogic/Common/Fair")
require("GameLogic/Common/Finger")
require("GameLogic/Common/Outfits")
require("GameConfig/Data/ConfFormationPosition")
require("GameConfig/Data/ConfHeroAttribute")
require("GameConfig/Data/ConfPlayerPosition")
require("GameConfig/Data/ConfRoom")
local CrowdPanel = {}

local kPassDoor = 2227  -- message
local GESetBattleStart, GEDoor, GECheckpoint, GEOver = 534, 536, 540, 543
local kRoad = 8  -- metres that a finger leads them while it crosses half of the screen
local kSigns = { "+%d", "-%d", "x%d", "÷%d" }  -- what doors do to the runners, as ConfOrgan counts it
local kMost, kKeys = 9, 5  -- metres a second to the side, and those for whoever holds a key
local kWide = 4  -- metres from door to door, as far as a quick finger leads them at once
local events = Game.Common.Events.ClientEventManager.GetInstance()
local net = Game.Common.Net.NetManager.GetInstance()

--- A runner (ConfHeroAttribute) comes in what the player has chosen for them.
local function Dress(runner)
  Outfits.Wear(runner, ConfHeroAttribute[runner].hero_id)
end

function CrowdPanel:OnRegisterEvent()
  local function On(event, action) self.panel:RegisterEvent(Game.Common.EUIEventType.Event_Show, event, action) end
  On(GEDoor, function(event)
    if event:GetParam(2) then return self:Pass(event:GetParam(1), event:GetParam(3)) end
    self:Add(event:GetParam(0), event:GetParam(1))
  end)
  On(GECheckpoint, function(event) self:ShowStops(event:GetParam(0)) end)
  On(GEOver, function(event) self:End(event:GetParam(0)) end)
end

function CrowdPanel:OnShow()
  if Fair.IsLate() then return end
  if not Fair.isRunning then return Fair.Play(Fair.game, Fair.level) end  -- the way out could not be loaded
  self.game = Game.Logic.CountMasterNew.BattleCore.GetInstance()
  self.isWaiting = true
  Dress(ConfRoom[Fair.level].hero_id)
  Fair.Sit(self)
end

--- The first time they wait at the start already; afterwards the whole road begins anew.
function CrowdPanel:Begin(level)
  if not self.isWaiting then return Fair.Play(Fair.game, level) end
  self.isWaiting, self.isOver, self.doors, self.ahead, self.last = false, false, {}, 0, nil
  self:ShowStops(0)
  self.game:InitAfterPanelShow()
  self.tip:SetActive(true)
end
--- He runs as soon as somebody leads him.
function CrowdPanel:SetOff()
  self.tip:SetActive(false)
  events:PushEvent(GESetBattleStart)
end

function CrowdPanel:ShowStops(passed)
  local count = #ConfRoom[Fair.level].checkpoint_list
  for i = 1, 6 do
    local lamp = self.stops.transform:Find("lamp" .. i).object
    lamp:SetActive(i <= count)
    lamp:GetComponent(Engine.UI.Sprite).spriteName = i <= passed and "lamp_on" or "lamp_off"
  end
end

--- A door says what it does.
function CrowdPanel:Add(door, data)
  self.doors[#self.doors + 1] = door
  local sign = kSigns[data.count1]
  if sign then door.transform:Find("whole/words").object:GetComponent(Engine.UI.TextMesh).text = sign:format(data.num1) end
end

--- What stood on the road sinks behind the runners, or it would hide them.
function CrowdPanel:ShowDoors()
  local leader = self.game:GetHeroList()[1]
  if not leader then return end
  for _, door in ipairs(self.doors) do
    local ahead = door.transform.position.x - leader.position.x
    door.transform.localScale = Engine.Vector3(1, math.max(math.min(1.5 + ahead, 1), 0.02), 1)
  end
end

local function Within(value, limit)
  return math.max(math.min(value, limit), -limit)
end
--- The finger pulls them along; their way is +x, so +z is on the left.
function CrowdPanel:Update()
  if Fair.table ~= self or self.isOver then return end
  local finger, at = Finger.Now()
  local keys, delta = Engine.Input.Axis("Horizontal"), math.max(Engine.Time.delta, 0.001)
  if self.tip.activeSelf and (keys ~= 0 or finger and not Engine.Input.pointerOverUi) then self:SetOff() end
  if (finger == "held" or finger == "ended") and self.last then
    self.ahead = self.ahead + (self.last - at.x) / (Engine.Screen.width / 2) * kRoad
  end
  self.last = (finger == "began" or finger == "held") and at.x or nil  -- another finger may still be down
  self.ahead = self.ahead - keys * kKeys * delta
  local speed = Within(self.ahead / delta, kMost)
  self.ahead = Within(self.ahead - speed * delta, kWide)  -- what is farther ahead is forgotten
  self.game:MoveActor(0, 0, speed)
  self:ShowDoors()
  self.courage.text = Player.Write(self.game:GetHeroListHp())
  self.way.text = Say("{0} m", self.game:GetMoveDistance())
end

--- Returns how far ahead of the leader, and how far to the side, a friend joins them. Friends stand still for a second before
--- they run along, so they appear where the next free place will be by then. The host adds the place in a formation.
local function Ahead(runners, door)
  local friend, free = ConfHeroAttribute[door.addhero_id], ConfPlayerPosition[#runners + 1]
  if not friend or not free then return 0, 0 end
  local station = ConfFormationPosition[friend.station_id].position
  return runners[1].runSpeed + free.position[1] - station[1], free.position[2] - station[2]
end

--- The host counts what a door does to them.
function CrowdPanel:Pass(door, runner)
  local runners = self.game:GetHeroList()
  if self.isOver or not runners[1] then return end
  local isTrap = door.trap_hurt > 0 and door.hitEff ~= ""  -- the host itself shows only friends
  if isTrap then runners[1]:AttachFx(door.hitEff) end
  local at, x, z = runners[1].position, Ahead(runners, door)
  net:Send(kPassDoor, Message.Write {
    { 1, door.m_door_index }, { 2, door.m_key }, { 3, runner },
    { 4, { { 1, at.x + x, "float" }, { 2, at.y, "float" }, { 3, at.z + z, "float" } } },
  })
  if door.addhero_id > 0 then Dress(door.addhero_id) end
end

function CrowdPanel:End(survived)
  if self.isOver then return end
  self.isOver = true
  local runners = survived and math.max(self.game:GetHeroListHp(), 1) or 0
  self.courage.text = Player.Write(runners)
  local result = Fair.Count {
    won = survived, points = runners,
    says = survived and "Here we are. Somebody brought a drum." or "They all remembered something else to do.",
  }
  Fair.After(self, 0.8, function() Fair.Finish(result) end)  -- whoever was hit last falls first
end

function CrowdPanel:OnClickBack()
  Fair.Open()
end

return CrowdPanel
