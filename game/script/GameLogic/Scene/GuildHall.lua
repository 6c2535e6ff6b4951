-- Things to do in the guild's hall.
local panels = Game.Common.GameUIManager.GetInstance()
local GuildHall = {}

local function Tell(words, icon)
  return function() Game.Common.Message.MessageCodeManager.GetInstance():ShowMessage(Say(words), { icon = icon }) end
end
function GuildHall:OnClickRaid() panels:ShowPanel("guild_raid_panel", true) end
function GuildHall:OnClickBoard() panels:ShowPanel("guild_raid_rank_panel", true) end
GuildHall.OnClickKettle = Tell("Old Jon has had three bowls already", "soup")
GuildHall.OnClickShop = Tell("Sold out. It was one hat", "coin")

return GuildHall
