-- A number pops up, rises and fades: all as fast as each other, or the next one would cover it.
return AnimationClip {
  name = "rise",
  length = 0.9,
  curves = {
    { object = "number", value = "position.y", keys = { { 0, 0 }, { 0.9, 72 } } },
    { object = "number", value = "scale.x", keys = { { 0, 0.5 }, { 0.12, 1.2 }, { 0.25, 1 } } },
    { object = "number", value = "scale.y", keys = { { 0, 0.5 }, { 0.12, 1.2 }, { 0.25, 1 } } },
    { value = "FloatTextAnimController.m_fAlpha", keys = { { 0, 1 }, { 0.55, 1 }, { 0.9, 0 } } },
  },
}
