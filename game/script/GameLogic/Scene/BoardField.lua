-- A field or a die of the board game. Nobody moves before the first six.
local BoardField = {}

function BoardField:OnClick()
  Util.Click()
  Util.Tell("Nobody has rolled a six yet", "dial")
end

return BoardField
