-- The first script of the game: what the others share is loaded here.
require("GameLogic/Common/GameControl")
require("GameLogic/Common/Util")
require("GameLogic/Net/NetManager")
Language.Start()
require("GameLogic/Common/Windows")
Game.Common.Load.BundleBrokenManager.GetInstance():Start()  -- damaged downloads are fetched again
