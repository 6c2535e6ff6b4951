-- What the whole run has, whatever scene is shown: the scenes' own render settings, and the mixer of all sounds.

local function Group(name, decibels)
  return AudioGroup { name = name, decibels = decibels or 0, parent = "Audio/master" }
end

return Object "application" {
  ApplicationGraphic {}, FlowTimer {}, RenderSettingLoader {},
  AudioMix {
    group = {
      "Audio/master", Group("Bgm", -7), Group "Dialog", Group "Hurt", Group "Normal", Group "Skill", Group "UI",
      Group "Voice", Group("AmbientIn", -6), Group("AmbientOut", -6),
    },
  },
}
