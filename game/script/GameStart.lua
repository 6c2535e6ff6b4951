-- The first script of the game: what the others share is loaded here.
require("GameLogic/Common/GameControl")
require("GameLogic/Common/Util")
require("GameLogic/Net/NetManager")
Language.Start()
require("GameLogic/Common/Windows")
local repairs = Game.Common.Load.BundleBrokenManager.GetInstance()
repairs:Close()  -- writes down what was found: the next list of files has it fetched again
repairs:Start()
