-- What the player hears, sees and reads; each change counts at once.
require("GameLogic/Common/IdleBattle")
local settings = PlayerPrefsEx
local SettingsPanel = {}

local languages = { "en", "cn" }
local GEChangeLanguage, GECleanLanguage = 54, 55

function SettingsPanel:OnStart()
  self.music.onChange:Add(function() settings.musicVolume = self.music.value end)
  self.sounds.onChange:Add(function() settings.soundVolume = self.sounds.value end)
end

function SettingsPanel:OnShow()
  self.quality.onClick, self.language.onClick = nil, nil  -- what follows is no wish of the player's
  self.music.value, self.sounds.value = settings.musicVolume, settings.soundVolume
  self.quality:SetActiveTab(settings.qualityLevel - 1)
  for i, language in ipairs(languages) do
    if language == settings.language then self.language:SetActiveTab(i - 1) end
  end
  self.quality.onClick = function(index) settings.qualityLevel = index + 1 end
  self.language.onClick = function(index) self:Speak(index + 1) end
  self.version.text = Say("Made by the lamplighters")
end

function SettingsPanel:Speak(index)
  if settings.language == languages[index] then return end
  settings.language = languages[index]
  -- Once more, in their own, as long as they have beaten nobody.
  StateLogin.isFirst = StateLogin.isFirst or StateLogin.isGreeted and Player.renown == 0
  local events = Game.Common.Events.ClientEventManager.GetInstance()
  events:PushEvent(GECleanLanguage)
  events:PushEvent(GEChangeLanguage, true, 0, { languages[index], index })
  if Util.IsDoubled("language", 2) then return end  -- as long as the notice can be read
  Game.Common.Message.MessageCodeManager.GetInstance():ShowMessage(4)
end

function SettingsPanel:OnClickLeave()
  IdleBattle.Leave()
end

return SettingsPanel
