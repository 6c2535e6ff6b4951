-- The host tells which language the player speaks, before the game starts and whenever that changes.
require("GameLogic/Common/Language")
GameControl = GameControl or {}

function GameControl.SetLanguage(language)
  GameControl.language = language
  Language.Set(language)
end

--- The scripts are about to be replaced.
function GameControl.Dispose() end
