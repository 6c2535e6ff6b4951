-- The name on a board, in the player's language.
require("GameLogic/Common/Language")
local Sign = {}

function Sign:OnEnable()
  self.words.text = Say(self.words.text)
end

return Sign
