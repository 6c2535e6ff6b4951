-- Somebody wakes up, and is more than before.
local stage, inn, cellar, change = use "scene/stage", use "scene/inn", use "scene/cellar", use "Effect/change"

return Object "hero_awaken" {
  layer = "Avatar",
  HeroAwakenResultScene {
    avatarPos = {"place1"}, tweenEffect = "spark", tweenEffectController = "spark", effect2 = "burst",
    effect2Controller = "burst",
  },
  stage.Place("place1", {0, 0.02, 0}, 180),
  change.Spark("spark", "#F6BE3B", {0, 1.2, -0.6}), change.Burst("burst", "#F6BE3B", {0, 0.05, 0}),
  stage.Group("room", cellar.Steps(cellar.Room())),
  inn.Dust(0, 1.6, 0, 2.4),
  cellar.Light {1.2, 0.9, 0.5},
}
