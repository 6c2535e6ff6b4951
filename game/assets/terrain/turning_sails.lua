-- Those of terrain/mill, at work.
local shapes = use "shapes"

return Object "turning_sails" {
  Object "sails" {
    position = {0, 4.9, -1.75}, Animation { clips = {"Camera/sails"} },
    shapes.Group("wood", "Building", { {"terrain/sails", 0, 0} }),
  },
}
