-- A column: armour with nobody in it, still on duty.
local shapes = use "shapes"

return shapes.Figure("rusty_squire", {
  { "boot_l", "box", {0.26, 0.50, 0.36}, {-0.18, 0.25, 0.03}, "#5E5A66" },
  { "boot_r", "box", {0.26, 0.50, 0.36}, {0.18, 0.25, 0.03}, "#5E5A66" },
  { "chest", "cylinder", {0.78, 0.84, 0.60}, {0, 0.92, 0}, "#8B8792" },
  { "chest.rust", "cylinder", {0.80, 0.16, 0.62}, {0, 0.62, 0}, "#A35A36" },
  { "shoulder_l", "ball", {0.42, 0.36, 0.42}, {-0.48, 1.26, 0}, "#A35A36" },
  { "shoulder_r", "ball", {0.42, 0.36, 0.42}, {0.48, 1.26, 0}, "#8B8792" },
  { "head", "cylinder", {0.50, 0.58, 0.50}, {0, 1.66, 0}, "#A09CA6" },
  { "head.slit", "box", {0.40, 0.11, 0.10}, {0, 1.72, 0.21}, "#FFE75E", glow = true },
  { "head.plume", "cone", {0.16, 0.56, 0.26}, {0, 2.16, -0.06}, "#8A3B4C", turn = {-18, 0, 0} },
  { "arm_r.lance", "cylinder", {0.09, 2.30, 0.09}, {0.62, 1.20, 0.22}, "#6B5138" },
  { "arm_r.point", "cone", {0.22, 0.42, 0.22}, {0.62, 2.54, 0.22}, "#C3CCD6" },
})
