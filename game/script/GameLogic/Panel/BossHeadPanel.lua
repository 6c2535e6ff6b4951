-- The boss gets its name only when the panel starts, after it has appeared.
require("GameLogic/Common/Language")
local BossHeadPanel = {}

function BossHeadPanel:Start()
  self.name.text = Say(self.name.text)
end

return BossHeadPanel
