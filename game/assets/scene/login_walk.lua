-- The eye follows the heroes a little, and comes back.
return AnimationClip {
  name = "walk", length = 24, wrap = "PingPong",
  curves = {
    { object = "eye", value = "position.x", keys = { {0, -9.2}, {24, -7.6} } },
    { object = "eye", value = "position.y", keys = { {0, 3.4}, {24, 3.1} } },
  },
}
