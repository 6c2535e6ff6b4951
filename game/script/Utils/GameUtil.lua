-- Where the host leaves a fight or a story, and the road shall go on.
require("GameLogic/Common/IdleBattle")

return { EnterGuaJi = IdleBattle.Start, OnStartCinemaStopped = IdleBattle.Start }
