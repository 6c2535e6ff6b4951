-- Petrified: nothing shines through.
return MaterialFadeData {
  propFade = "_Bare", fadeInTime = 0.6,
  matFade = Material { shader = "Effect/Coat", _Color = "#8C857Cff", _RimColor = "#B9B1A4" },
}
