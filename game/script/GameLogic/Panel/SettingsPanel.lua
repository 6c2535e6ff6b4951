-- What the player hears, sees and reads; each change counts at once.
require("GameLogic/Common/IdleBattle")
local settings = PlayerPrefsEx
local SettingsPanel = {}

function SettingsPanel:OnStart()
  self.music.onChange:Add(function() settings.musicVolume = self.music.value end)
  self.sounds.onChange:Add(function() settings.soundVolume = self.sounds.value end)
end

function SettingsPanel:OnShow()
  self.quality.onClick, self.language.onClick = nil, nil  -- what follows is no wish of the player's
  self.music.value, self.sounds.value = settings.musicVolume, settings.soundVolume
  self.quality:SetActiveTab(settings.qualityLevel - 1)
  self.language:SetActiveTab(Language.Chosen() - 1)
  self.quality.onClick = function(index) settings.qualityLevel = index + 1 end
  self.language.onClick = function(index) self:Speak(index + 1) end
  self.version.text = Say("Made by the lamplighters")
end

function SettingsPanel:Speak(index)
  if not Language.Choose(index) then return end
  if Util.IsDoubled("language", 2) then return end  -- as long as the notice can be read
  Game.Common.Message.MessageCodeManager.GetInstance():ShowMessage(4)
end

function SettingsPanel:OnClickLeave()
  IdleBattle.Leave()
end

return SettingsPanel
