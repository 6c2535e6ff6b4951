-- The map of the guild war: hands itself to the war, and says what is touched.
require("GameLogic/Common/GuildWar")
local WarMap = {}

function WarMap:Start() GuildWar.Show(self.scene) end
function WarMap:OnDestroy() GuildWar.Hide() end

for corner = 1, 4 do
  for point = 0, 4 do
    WarMap["OnClickOrder" .. corner .. "_" .. point] = function()
      Util.Click()
      GuildWar.Choose(corner, point)
    end
  end
end

return WarMap
