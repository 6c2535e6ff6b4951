-- Calls out the opening of a fight, and goes.
local TimeCountdownPanel = {}

local calls = { "Lamps up!", "Now!" }
local kSeconds = 0.9  -- for each

function TimeCountdownPanel:OnShow()
  self:Call(1)
end
function TimeCountdownPanel:Call(number)
  if not calls[number] then return Game.Common.GameUIManager.GetInstance():ShowPanel("time_countdown_panel", false) end
  self.words.text = Say(calls[number])
  Util.Forget(self.next)  -- of a fight that was left
  self.next = Util.Later(kSeconds, function() self:Call(number + 1) end)
end

return TimeCountdownPanel
