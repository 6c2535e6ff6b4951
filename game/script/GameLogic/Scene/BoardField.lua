-- A field of the board game, which nobody reaches before the first six.
local BoardField = {}

function BoardField:OnClick()
  Util.Click()
  Util.Tell("Nobody has rolled a six yet", "dial")
end

return BoardField
