-- Twice round, and slower and slower.
return AnimationClip {
  name = "wheel_turns", length = 2.4,
  curves = { { object = "", value = "rotation.z", keys = { {0, 0, -600, -600}, {2.4, -720, 0, 0} } } },
}
