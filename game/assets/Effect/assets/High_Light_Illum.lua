-- A blow: the figure's edges light up.
return MaterialFadeData {
  propFade = "", colorFadeName = "_RimColor", colorLow = "#000000", colorHigh = "#FFE9B0", totalTime = 0.3, fadeInTime = 0.04,
  fadeOutTime = 0.22, flip01 = false,
}
