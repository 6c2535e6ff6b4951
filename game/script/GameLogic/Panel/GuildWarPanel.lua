-- Over the map of the guild war: who leads, the hour as a bar that one can go back in, and what to do next.
require("GameLogic/Common/GuildWar")
local GuildWarPanel = {}

local GEUpdateMoney, faster = 5, { [1] = 4, [4] = 60 }

--- While the player holds the bar, the clock does not move it.
function GuildWarPanel:OnStart()
  local groove = self.slider.transform:Find("groove").object
  Engine.UI.EventListener.Get(groove).onPress:Add(function(_, isHeld) self.isHeld = isHeld end)
  self.slider.onDragFinished:Add(function()
    self.isHeld = false
    if GuildWar.clock then GuildWar.Seek(self.slider.value) end
  end)
end
function GuildWarPanel:OnRegisterEvent()
  self.panel:RegisterEvent(Game.Common.EUIEventType.Event_Show, GEUpdateMoney, function() self:Show() end)
end
function GuildWarPanel:OnShow()
  self.isHeld = false
  self:Show()
end

function GuildWarPanel:Show()
  local clock, state = GuildWar.clock, GuildWar.state
  if not clock or not state then return end  -- the map is still to come
  if self.bound ~= clock then
    self.bound = clock
    self.clock:InitWithTimeline(clock)
  end
  self:ShowFights()
  for camp, name in ipairs(GuildWar.guilds) do
    local card = self["guild" .. camp].transform
    card:Find("name").object:GetComponent(Engine.UI.Label).text = Say(name)
    card:Find("points").object:GetComponent(Engine.UI.Label).text = Player.Write(state.points[camp])
  end
  if not self.isHeld then self.slider.value = clock.Percent end
  self.play.spriteName = clock.Paused and "play" or "pause"
  self.speed.text = (GuildWar.IsNow() and 1 or clock.Speed) .. "×"
  local left = math.max(math.floor(clock.TotalTime - clock.LiveTime), 0)
  self.left.text = string.format("%d:%02d", left // 60, left % 60)
  self.goal.text = Say("Places bring points. If we lead at sunset, your brooms earn {0} gems.", GuildWar.gems)
  local target, busy = GuildWar.target, GuildWar.Busy()
  self.next.text = busy and Say("The next ones in {0} s", busy)
    or target and Say("To number {0}", target[2] + 1) or Say("Touch a balloon on the map")
end

local function Crest(place)
  return place.object:GetComponent(Engine.UI.Sprite)
end

--- The crests of some who have fought, at most as many as there are.
function GuildWarPanel:ShowFights()
  local marks, shown = self.fights.transform, 0
  for i = 1, #GuildWar.fights, 17 do
    local mark = shown < marks.childCount and marks:GetChild(shown)
    if not mark then break end
    shown = shown + 1
    local time, guild = GuildWar.fights[i].time, self["guild" .. GuildWar.fights[i].camp]
    mark.object:SetActive(time <= GuildWar.clock.LiveTime)
    Crest(mark).color = Crest(guild.transform:Find("crest")).color
    mark.localPosition = { x = 520 * (time / WarRecord.kSeconds - 0.5), y = 19, z = 0 }
  end
end

function GuildWarPanel:OnClickPlay()
  GuildWar.clock.Paused = not GuildWar.clock.Paused
  self:Show()
end
function GuildWarPanel:OnClickSpeed()
  if GuildWar.IsNow() then return Util.Notice("Nobody hurries the sun. Pull the bar back first.") end
  GuildWar.clock.Speed = faster[GuildWar.clock.Speed] or 1
  self:Show()
end
function GuildWarPanel:OnClickLive()
  GuildWar.clock.Paused = false
  GuildWar.Seek(1)
end
function GuildWarPanel:OnClickSend() GuildWar.Send() end
function GuildWarPanel:OnClickLeave() GuildWar.Leave() end

-- The others do nothing while the map is still to come, or already gone.
for _, name in ipairs { "OnClickPlay", "OnClickSpeed", "OnClickLive", "OnClickSend" } do
  local act = GuildWarPanel[name]
  GuildWarPanel[name] = function(self)
    if GuildWar.clock then act(self) end
  end
end

return GuildWarPanel
