-- The host names the boss as the panel starts, and later each time it appears. This comes right after it.
require("GameLogic/Common/RecordedFight")
local BossHeadPanel = {}

function BossHeadPanel:Start()
  self.name.text = Say(RecordedFight.course.boss or self.name.text)
end
BossHeadPanel.OnEnable = BossHeadPanel.Start

return BossHeadPanel
