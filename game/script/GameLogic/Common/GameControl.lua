GameControl = GameControl or {language = "en"}

function GameControl.SetLanguage(language)
  GameControl.language = language
end

function GameControl.Dispose()
  GameControl.language = "en"
end
