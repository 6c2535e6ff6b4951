-- Emoticons to choose from. Whoever opens it gets "#5#" for the fifth.
local ChatFacesPanel = {}

function ChatFacesPanel:OnShow(choose) self.choose = choose end

for face = 1, 16 do
  ChatFacesPanel["OnClick" .. face] = function(self)
    if self.choose then self.choose("#" .. face .. "#") end
    Game.Common.GameUIManager.GetInstance():ShowPanel("chat_faces_panel", false)
  end
end

return ChatFacesPanel
