-- Frozen: clear ice, from one moment to the next.
return MaterialFadeData {
  propFade = "_Bare", fadeInTime = 0.35,
  matFade = Material { shader = "Effect/Coat", _Color = "#9ED8F2b0", _RimColor = "#FFFFFF" },
}
