-- The hall does everything itself.
require("GameLogic/Common/Stage")
local GuildHallPanel = {}

function GuildHallPanel:OnShow() Stage.Enter() end
function GuildHallPanel:OnClose() Stage.Leave() end

return GuildHallPanel
