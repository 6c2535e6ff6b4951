-- A field of the board game says its number.
local BoardField = {}

function BoardField:OnClick()
  Game.Common.Message.MessageCodeManager.GetInstance():ShowMessage(Say("Somebody sits here already"), { icon = "dial" })
end

return BoardField
