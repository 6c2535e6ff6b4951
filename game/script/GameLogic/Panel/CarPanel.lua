-- Downhill door.
require("GameLogic/Common/Fair")
local CarPanel = {}
return CarPanel
