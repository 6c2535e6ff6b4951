-- Past the winners from the left, and back until all are in the left half of the picture: the result takes the other. They
-- look along +z.
return AnimationClip {
  name = "shengli",
  length = 3.5,
  wrap = "ClampForever",
  curves = {
    { object = "eye", value = "position.x", keys = { {0, -3.2, 0, 0}, {3, -2.9, 0, 0} } },
    { object = "eye", value = "position.y", keys = { {0, 1.3, 0, 0}, {3, 1.7, 0, 0} } },
    { object = "eye", value = "position.z", keys = { {0, 3.4, 0, 0}, {3, 5.8, 0, 0} } },
    { object = "eye", value = "rotation.x", keys = { {0, 4, 0, 0}, {3, 1, 0, 0} } },
    { object = "eye", value = "rotation.y", keys = { {0, 140, 0, 0}, {3, 180, 0, 0} } },
  },
}
