-- A cushion for whatever is too precious to be used. Its effect plays on the place.
local stage, inn, cellar = use "scene/stage", use "scene/inn", use "scene/cellar"
local Ball, Add = inn.Ball, inn.Add

local room = cellar.Steps(cellar.Room())
Add(room, inn.Disc(1.3, 0.9, {0, 0.45, 0}, "#BDB2B4"))
Add(room, inn.Disc(1.6, 0.16, {0, 0.94, 0}, "#CFC5C2"))
Add(room, { Ball({1.5, 0.5, 1.5}, {0, 1.14, 0}, "#7E3F55") })
for i = 0, 3 do Add(room, { Ball({0.2, 0.2, 0.2}, {0.56 * (i % 2 * 2 - 1), 1.1, 0.56 * (i // 2 * 2 - 1)}, "#F6BE3B") }) end

return Object "artifact" {
  layer = "Avatar",
  ArtifactEffectScene { avatarPos = {"place1"} },
  stage.Group("room", room),
  stage.Place("place1", {0, 1.4, 0}, 180),
  inn.Dust(0, 2, 0, 1.6),
  cellar.Light {1.2, 0.9, 0.5},
}
