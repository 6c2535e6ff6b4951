-- Where the host leaves a fight or a story, and the road shall go on.
require("GameLogic/Common/IdleBattle")

GameUtil = { EnterGuaJi = IdleBattle.Start, OnStartCinemaStopped = IdleBattle.Start }
return GameUtil
