-- Who holds the tapped post, and what they sit on.
require("GameLogic/Common/Raid")
local panels = Game.Common.GameUIManager.GetInstance()
local TipRaidBattleNormal = {}

function TipRaidBattleNormal:OnShow(post)
  Player.Today()
  self.post = post or self.post
  local foe, health = Raid.Foe(self.post), Raid.Health(self.post)
  self.title.text, self.words.text = Say(foe.name), Say(foe.desc)
  self.level.text = Say("Post {0}, level {1}", self.post, 18 + self.post)
  self.health.value, self.share.text = health, Say("{0}% left", math.floor(health * 100 + 0.5))
  self.coins.text = Player.Write(Player.Worth(Raid.coins))
  self.gems.text, self.oil.text = Player.Write(Raid.gems), Player.Write(Raid.oil)
  self.tries.text = Say("{0} left", Player.raidTries)
end

function TipRaidBattleNormal:OnClickFight()
  local held = Player.raidWon + 1
  if self.post ~= held then
    Util.Notice(self.post > held and "First things first" or "Nothing is left in sight")
  elseif Raid.Hit() then
    local map = panels:GetPanel("guild_raid_panel")
    if map then map.object:GetComponent(LuaBehaviour):CallFunction("Refresh") end
  end
  panels:ShowPanel("tip_raid_battle_normal", false)
end

return TipRaidBattleNormal
