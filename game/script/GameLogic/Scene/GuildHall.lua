-- Things to do in the guild's hall. Every day there is a bowl of soup for somebody, and the player's share of what was sold.
require("GameLogic/Common/Player")
require("GameLogic/Common/Voices")
local panels = Game.Common.GameUIManager.GetInstance()
local GuildHall = {}

local kShare, kSoup = 300, 0.25  -- coins, on the first mile; of a level

function GuildHall:OnClickRaid() panels:ShowPanel("guild_raid_panel", true) end
function GuildHall:OnClickBoard() panels:ShowPanel("guild_raid_rank_panel", true) end
function GuildHall:OnClickKettle()
  if not Player.Treat("soup") then return Util.Tell("Old Jon has had three bowls already", "soup") end
  local eater = Player.Youngest()
  Player.Learn(eater, kSoup)
  Player.Save()
  Util.Tell(Say("A bowl for {0}. It teaches patience", Player.NameOf(eater.id)), "soup")
end
function GuildHall:OnClickShop()
  if not Player.Treat("shop") then return Util.Tell("The next hat comes tomorrow", "coin") end
  local coins = Player.Worth(kShare)
  Player.Receive(coins)
  Util.Tell("The hat is sold. Your share", "coin", coins)
end

-- Each place has a sound of its own.
for name, act in pairs(GuildHall) do
  GuildHall[name] = function(self, place)
    place:GetComponent(UIPlaySound):Play("", false)
    act(self)
  end
end
Voices.Join(GuildHall)

return GuildHall
