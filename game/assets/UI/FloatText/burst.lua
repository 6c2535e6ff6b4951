-- A critical blow: the number bursts out, and stays longer.
return AnimationClip {
  name = "burst",
  length = 1.2,
  curves = {
    { object = "number", value = "position.y", keys = { { 0, 0 }, { 1.2, 96 } } },
    { object = "number", value = "scale.x", keys = { { 0, 0.4 }, { 0.1, 1.7 }, { 0.22, 0.95 }, { 0.32, 1 } } },
    { object = "number", value = "scale.y", keys = { { 0, 0.4 }, { 0.1, 1.7 }, { 0.22, 0.95 }, { 0.32, 1 } } },
    { value = "FloatTextAnimController.m_fAlpha", keys = { { 0, 1 }, { 0.8, 1 }, { 1.2, 0 } } },
  },
}
