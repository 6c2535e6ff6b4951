-- From behind the heroes' shoulders round to where both sides are in the picture.
return AnimationClip {
  name = "battle_start",
  length = 2.6,
  curves = {
    { object = "eye", value = "position.x", keys = { { 0, 2, 0, 0 }, { 2.6, 13, 0, 0 } } },
    { object = "eye", value = "position.y", keys = { { 0, 1.3, 0, 0 }, { 2.6, 7, 0, 0 } } },
    { object = "eye", value = "position.z", keys = { { 0, -4, 0, 0 }, { 2.6, 4, 0, 0 } } },
    { object = "eye", value = "rotation.x", keys = { { 0, 4, 0, 0 }, { 2.6, 26, 0, 0 } } },
    { object = "eye", value = "rotation.y", keys = { { 0, -8, 0, 0 }, { 2.6, -90, 0, 0 } } },
  },
}
