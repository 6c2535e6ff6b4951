-- Something waits for the server. What asks it again comes with the panel.
local OfflinePanel = {}

function OfflinePanel:OnShow(askAgain)
  self.askAgain = askAgain
end
function OfflinePanel:OnClickAgain()
  if self.askAgain then self.askAgain() end
end

return OfflinePanel
