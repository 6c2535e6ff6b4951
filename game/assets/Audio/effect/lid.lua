-- The lid of a teapot, when somebody is in.
return AudioClip {
  name = "lid", seconds = 0.45,
  notes = {
    { "Wood", 587, 0, 0, 0.5 }, { "Bowl", 1175, 0.01, 0, 0.2 }, { "Wood", 659, 0.13, 0, 0.35 }, { "Bowl", 1319, 0.14, 0, 0.12 },
    { "Wood", 622, 0.21, 0, 0.25 },
  },
}
