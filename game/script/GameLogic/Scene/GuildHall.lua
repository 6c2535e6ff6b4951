-- Things to do in the guild's hall.
local panels = Game.Common.GameUIManager.GetInstance()
local GuildHall = {}

function GuildHall:OnClickRaid() panels:ShowPanel("guild_raid_panel", true) end
function GuildHall:OnClickBoard() panels:ShowPanel("guild_raid_rank_panel", true) end
function GuildHall:OnClickKettle() Util.Tell("Old Jon has had three bowls already", "soup") end
function GuildHall:OnClickShop() Util.Tell("Sold out. It was one hat", "coin") end

-- Each place has a sound of its own.
for name, act in pairs(GuildHall) do
  GuildHall[name] = function(self, place)
    place:GetComponent(UIPlaySound):Play("", false)
    act(self)
  end
end

return GuildHall
