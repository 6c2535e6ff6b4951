-- Two become one. Both say that it was their idea.
local stage, cellar, change = use "scene/stage", use "scene/cellar", use "Effect/change"

return Object "hero_composite" {
  layer = "Avatar",
  HeroCompositeAvatarScene { avatarPos = {"place1", "place2", "place3"}, effectController = "composition" },
  stage.Place("place1", {0, 0.02, 0}, 180), stage.Place("place2", {-1.9, -0.18, 0.2}, 160, 0.85),
  stage.Place("place3", {1.9, -0.18, 0.2}, 200, 0.85),
  change.Burst("composition", "#8FE0B8", {0, 0.05, 0}),
  stage.Group("room", cellar.Steps(cellar.Room())),
  cellar.Light {0.7, 1.1, 0.8},
}
