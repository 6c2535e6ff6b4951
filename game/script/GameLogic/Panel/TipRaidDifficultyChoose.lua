-- How deep the guild goes this week.
local TipRaidDifficultyChoose = {}

local function Close() Game.Common.GameUIManager.GetInstance():ShowPanel("tip_raid_difficulty_choose", false) end
for depth = 1, 3 do TipRaidDifficultyChoose["OnClickChoose" .. depth] = Close end

return TipRaidDifficultyChoose
