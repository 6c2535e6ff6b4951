-- Calls out the opening of a fight, and goes.
local TimeCountdownPanel = {}

--- Each with its seconds: the fight begins after the last one.
local calls = { { "Lamps up!", 2.1 }, { "Now!", 0.9 } }

function TimeCountdownPanel:OnShow()
  self:Call(1)
end
function TimeCountdownPanel:Call(number)
  if not calls[number] then return Game.Common.GameUIManager.GetInstance():ShowPanel("time_countdown_panel", false) end
  local words, seconds = table.unpack(calls[number])
  self.words.text = Say(words)
  Util.Forget(self.next)  -- of a fight that was left
  self.next = Util.Later(seconds / PlayerPrefsEx.battleSpeed, function() self:Call(number + 1) end)
end

return TimeCountdownPanel
