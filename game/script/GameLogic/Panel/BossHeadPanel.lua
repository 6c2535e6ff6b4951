-- The boss gets its name only when the panel starts, after it has appeared.
require("GameLogic/Common/RecordedFight")
local BossHeadPanel = {}

function BossHeadPanel:Start()
  self.name.text = Say(RecordedFight.course.boss or self.name.text)
end

return BossHeadPanel
