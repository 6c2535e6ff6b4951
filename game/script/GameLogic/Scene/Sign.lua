-- The name on a board, in the player's language.
require("GameLogic/Common/Language")
local events = Game.Common.Events.ClientEventManager.GetInstance()
local Sign = {}

local GEChangeLanguage = 54

function Sign:OnEnable()
  self.Speak = self.Speak or function() self.words.text = Say(self.words.text) end
  self.Speak()
  events:RegisterEvent(GEChangeLanguage, self.Speak)
end
function Sign:OnDisable()
  events:UnRegisterEvent(GEChangeLanguage, self.Speak)
end

return Sign
