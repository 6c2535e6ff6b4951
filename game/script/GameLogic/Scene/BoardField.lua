-- A field of the board game says its number.
local BoardField = {}

function BoardField:OnClick()
  Util.Tell("Somebody sits here already", "dial")
end

return BoardField
