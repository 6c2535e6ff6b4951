-- A field or a die of the board game. Whatever is touched, the dice roll.
require("GameLogic/Common/BoardGame")
local BoardField = {}

function BoardField:OnClick()
  Util.Click()
  BoardGame.Throw()
end

return BoardField
