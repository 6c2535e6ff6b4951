-- It waits until nobody looks.
return AnimationClip {
  name = "present_hops", length = 3, wrap = "Loop",
  curves = {
    { object = "", value = "position.y", keys = {
      {0, 0, 0, 0}, {2, 0, 0, 0}, {2.15, 0.22, 0, 0}, {2.3, 0, 0, 0}, {2.42, 0.12, 0, 0}, {2.54, 0, 0, 0}, {3, 0, 0, 0},
    } },
    { object = "", value = "rotation.z", keys = {
      {0, 0, 0, 0}, {2, 0, 0, 0}, {2.15, 9, 0, 0}, {2.42, -7, 0, 0}, {2.54, 0, 0, 0}, {3, 0, 0, 0},
    } },
  },
}
