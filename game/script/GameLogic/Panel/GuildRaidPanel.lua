-- How far the guild has come under the hill.
require("GameLogic/Common/Stage")
require("GameLogic/Common/Raid")
local GuildRaidPanel = {}

local kWide = 3  -- from one column to the next, as guild_raid.lua has them
local GELoadSceneEnd = 3

--- The road behind it may begin anew, which ends all effects: the ways and the fight are drawn again.
function GuildRaidPanel:OnRegisterEvent()
  self.panel:RegisterEvent(Game.Common.EUIEventType.Event_Show, GELoadSceneEnd, function()
    if Stage.Has(self.raid) then self.raid:CheckState() end
  end)
end

function GuildRaidPanel:OnShow()
  Stage.Enter()
  self:ShowFoe()
  Stage.WhenThere(self.raid, function() self:ShowPosts() end)
end
function GuildRaidPanel:OnClose()
  Stage.Leave()
end

--- The map begins at the first post; the eye goes on until it sees the one that is fought for.
function GuildRaidPanel:ShowPosts()
  self.won = Player.raidWon
  self.raid:ShowRaid(1, #Raid.posts)
  local column = Raid.posts[math.min(Player.raidWon + 1, #Raid.posts)][1]
  local eye = AvatarSceneManager.GetInstance():GetAvatarScene(self.raid.avatarScenePrefabPath).transform:Find("eye")
  local at = eye.localPosition
  eye.localPosition = { x = math.max(at.x, kWide * column - 5), y = at.y, z = at.z }
end

function GuildRaidPanel:ShowFoe()
  Raid.Today()
  local post = math.min(Player.raidWon + 1, #Raid.posts)
  local health = Raid.Health(post)
  self.name.text = Say("{0}, post {1}", Say(Raid.Foe(post).name), post)
  self.health.value, self.share.text = health, math.floor(health * 100 + 0.5) .. "%"
  self.hits.text = Player.Write(Player.raidHits)
  self.depth.text = Say("{0} of {1} posts are ours", Player.raidWon, #Raid.posts)
  local isOver = Player.raidWon >= #Raid.posts or Player.raidTries == 0
  self.tries.text = isOver and Say("tomorrow again") or Say("{0} more today", Player.raidTries)
end

--- Midnight may come while somebody looks.
function GuildRaidPanel:Update()
  if Player.IsNewDay() then self:Refresh() end
end

--- Also after a fight in another panel. Only a post that falls changes the map.
function GuildRaidPanel:Refresh()
  self:ShowFoe()
  if self.won ~= Player.raidWon and Stage.Has(self.raid) then self:ShowPosts() end
end

function GuildRaidPanel:OnClickFight()
  if not Util.IsDoubled("raid") and Raid.Hit() then self:Refresh() end
end

return GuildRaidPanel
