-- From below, and back until it has room to fall.
return AnimationClip {
  name = "old_milestone_eye",
  length = 6.2,
  curves = {
    { value = "position.x", keys = { { 0, -4.4, 0, 0 }, { 3.6, -4, 0, 0 }, { 5, -5.4, 0, 0 } } },
    { value = "position.y", keys = { { 0, 1.1, 0, 0 }, { 3.6, 1.1, 0, 0 }, { 5, 2.8, 0, 0 } } },
    { value = "rotation.x", keys = { { 0, -6, 0, 0 }, { 3.6, -6, 0, 0 }, { 5, 10, 0, 0 } } },
  },
}
