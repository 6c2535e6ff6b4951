-- A post of the raid: the host asks what is there, and draws it.
require("GameLogic/Common/Raid")
local panels = Game.Common.GameUIManager.GetInstance()
local GuildRaidNode = {}

function GuildRaidNode:Init(post)
  self.post = post
  self.number.text = tostring(post)
end
function GuildRaidNode:SetBossId() end
function GuildRaidNode:GetPosition()
  return { Raid.posts[self.post][1], Raid.posts[self.post][2] }
end
function GuildRaidNode:GetMextSite()
  return Raid.posts[self.post + 1] and { self.post + 1 } or {}
end
function GuildRaidNode:GetSiteCheckOpen() return Raid.IsSeen(self.post) end
function GuildRaidNode:GetBossId()
  return self.post > Raid.won and Raid.Foe(self.post).model_id or 0
end
function GuildRaidNode:GetBossScale()
  return self.post == #Raid.posts and 0.9 or 0.8
end
function GuildRaidNode:GetBestLineSite() return 0 end

function GuildRaidNode:CheckState(post)
  local state = Raid.State(post)
  self.flag:SetActive(state == 3)
  self.closed:SetActive(false)
  return state
end
function GuildRaidNode:ShowNumber(isShown)
  self.number.object:SetActive(isShown)
end

function GuildRaidNode:OnClick()
  if Raid.IsSeen(self.post) then panels:ShowPanel("tip_raid_battle_normal", true, "", "", self.post) end
end

return GuildRaidNode
