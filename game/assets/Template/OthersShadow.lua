-- The round shadow under figures where the device draws no real ones.
return Object "OthersShadow" {
  position = {0, 0.05, 0},
  ProjectorShadow {
    mShadowMaterial = Material { shader = "Scene/Particle", _Disc = 1, _TintColor = "#2E243370" },
  },
}
