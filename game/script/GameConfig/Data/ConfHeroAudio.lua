-- What heroes have to say, once for each language of ConfLanguage. On a kitchen table all speak alike.
local function Voice(id, ...)
  local lines = {audio = {...}}
  return {id = id, audio_list = {lines, lines}}
end

ConfHeroAudio = {
  keys = {1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11},

  [1] = Voice(1, "plant_door", "bash"),
  [2] = Voice(2, "bow", "thorns"),
  [3] = Voice(3, "heal"),
  [4] = Voice(4, "growl", "bite"),
  [5] = Voice(5, "lamp", "fire"),
  [6] = Voice(6, "post", "swing"),
  [7] = Voice(7, "bees"),
  [8] = Voice(8, "come_in"),
  [9] = Voice(9, "flutter"),
  [10] = Voice(10, "honk"),
  [11] = Voice(11, "yawn"),
}
