-- The arena's floor; its top is where everybody is put down.
local shapes = use "shapes"

return shapes.Piece("sand", {
  { "floor", "cylinder", {21.60, 0.10, 21.60}, {0, -0.08, 0}, "#E2C393" },
  { "line", "cylinder", {13, 0.10, 13}, {0, -0.06, 0}, "#D8B681" },
  { "inside", "cylinder", {12.40, 0.10, 12.40}, {0, -0.05, 0}, "#E2C393" },
})
