-- A post of the raid: the host asks what is there, and draws it.
require("GameLogic/Common/Raid")
local panels = Game.Common.GameUIManager.GetInstance()
local GuildRaidNode = {}

function GuildRaidNode:Init(post)
  self.site = post
  self.number.text = tostring(post)
end
function GuildRaidNode:SetBossId() end
function GuildRaidNode:GetPosition()
  return { Raid.posts[self.site][1], Raid.posts[self.site][2] }
end
function GuildRaidNode:GetMextSite()
  return Raid.posts[self.site + 1] and Raid.IsSeen(self.site + 1) and { self.site + 1 } or {}
end
function GuildRaidNode:GetSiteCheckOpen() return Raid.IsSeen(self.site) end
function GuildRaidNode:GetBossId()
  return self.site > Player.raidWon and Raid.Foe(self.site).model_id or 0
end
function GuildRaidNode:GetBossScale()
  return self.site == #Raid.posts and 0.9 or 0.68  -- the others keep clear of the numbers behind them
end
function GuildRaidNode:GetBestLineSite() return 0 end

function GuildRaidNode:CheckState(post)
  local state = Raid.State(post)
  self.flag:SetActive(state == 3)
  self.closed:SetActive(false)
  local isSeen = Raid.IsSeen(post)
  self.gloom:SetActive(not isSeen)
  self.post:SetActive(isSeen)
  self.number.object:SetActive(isSeen)
  return state
end
function GuildRaidNode:ShowNumber(isShown)
  self.number.object:SetActive(isShown)
end

function GuildRaidNode:OnClick()
  if not Raid.IsSeen(self.site) then return end
  Util.Click()
  if Raid.State(self.site) == 3 then return Util.Notice("It is yours now") end
  panels:ShowPanel("tip_raid_battle_normal", true, "", "", self.site)
end

return GuildRaidNode
