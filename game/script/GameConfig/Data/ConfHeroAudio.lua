-- What heroes have to say, once for each language of ConfLanguage. On a kitchen table all speak alike.
local function Voice(id, ...)
  local lines = {audio = {...}}
  return {id = id, audio_list = {lines, lines}}
end

ConfHeroAudio = {
  keys = {1, 2, 3, 4, 5},

  [1] = Voice(1, "plant_door", "bash"),
  [2] = Voice(2, "bow", "thorns"),
  [3] = Voice(3, "heal"),
  [4] = Voice(4, "growl", "bite"),
  [5] = Voice(5, "lamp", "fire"),
}
