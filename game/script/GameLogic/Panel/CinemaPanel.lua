-- What is said in a cut-scene, line by line (ConfCinemaLines).
require("GameConfig/Data/ConfCinemaLines")
require("GameLogic/Common/Language")
local events = Game.Common.Events.ClientEventManager.GetInstance()
local CinemaPanel = {}

local GESkipCinema, GEUpdateCinemaText = 1256, 1257
local kEnd = 9999  -- seconds: beyond every cut-scene

--- 0 and -1 are no lines.
function CinemaPanel:Say(id)
  local row = ConfCinemaLines[id]
  self.line.text = row and Say(row.text) or ""
end

function CinemaPanel:OnRegisterEvent()
  self.panel:RegisterEvent(Game.Common.EUIEventType.Event_Show, GEUpdateCinemaText, function(event)
    self:Say(event:GetParam(0))
  end)
end
function CinemaPanel:OnShow(id)
  self:Say(id)
end
function CinemaPanel:OnClickSkip()
  events:PushEvent(GESkipCinema, { kEnd })
end

return CinemaPanel
