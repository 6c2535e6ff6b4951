-- The golden soup bowl, on a cushion: too precious to be used. Its effect plays on the place.
local stage, inn, cellar = use "scene/stage", use "scene/inn", use "scene/cellar"
local Ball, Add = inn.Ball, inn.Add

local room = cellar.Steps(cellar.Room())
Add(room, inn.Disc(1.3, 0.9, {0, 0.45, 0}, "#BDB2B4"))
Add(room, inn.Disc(1.6, 0.16, {0, 0.94, 0}, "#CFC5C2"))
Add(room, { Ball({1.5, 0.5, 1.5}, {0, 1.14, 0}, "#7E3F55") })
for i = 0, 3 do Add(room, { Ball({0.2, 0.2, 0.2}, {0.56 * (i % 2 * 2 - 1), 1.1, 0.56 * (i // 2 * 2 - 1)}, "#F6BE3B") }) end
Add(room, inn.Disc(0.62, 0.1, {0, 1.44, 0}, "#E0A030"))
Add(room, inn.Disc(0.2, 0.26, {0, 1.6, 0}, "#E0A030"))
Add(room, { Ball({1.2, 0.62, 1.2}, {0, 1.94, 0}, "#F6BE3B") })
Add(room, inn.Disc(1.26, 0.07, {0, 2.02, 0}, "#FFE08A"))
Add(room, { Ball({1.0, 0.44, 1.0}, {0, 2.06, 0}, "#F6BE3B"), Ball({0.2, 0.2, 0.2}, {0, 2.36, 0}, "#D93A4A") })
for side = -1, 1, 2 do Add(room, { Ball({0.26, 0.16, 0.16}, {side * 0.68, 1.98, 0}, "#E0A030") }) end

return Object "artifact" {
  layer = "Avatar",
  ArtifactEffectScene { avatarPos = {"place1"} },
  stage.Group("room", room),
  stage.Place("place1", {0, 1.4, 0}, 180),
  inn.Dust(0, 2, 0, 1.6),
  cellar.Light {1.2, 0.9, 0.5},
}
