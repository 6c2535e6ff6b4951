-- A square: he carries the door of his old tavern. Everything he does is heavy, and the door comes first.
local figures, moves = use "figures", use "moves"

return figures.Make("brannor", {
  { "leg_l", "capsule", {0.30, 0.70, 0.30}, {-0.22, 0.35, 0}, "#4A3A48" },
  { "leg_r", "capsule", {0.30, 0.70, 0.30}, {0.22, 0.35, 0}, "#4A3A48" },
  { "chest", "box", {0.92, 0.84, 0.56}, {0, 1.04, 0}, "#3F7FBF" },
  { "head", "ball", {0.58, 0.60, 0.56}, {0, 1.70, 0.02}, "#F0BE98" },
  { "head.helmet", "ball", {0.70, 0.56, 0.66}, {0, 1.90, -0.08}, "#C3CCD6" },
  { "head.beard", "ball", {0.50, 0.44, 0.30}, {0, 1.50, 0.20}, "#C2622E" },
  { "arm_r", "capsule", {0.26, 0.78, 0.26}, {0.58, 1.06, 0.06}, "#2F6299", turn = {-12, 0, 14} },
  { "door", "box", {0.98, 1.40, 0.12}, {-0.46, 0.80, 0.52}, "#B9794A" },
  { "door.bar", "box", {1.04, 0.16, 0.16}, {-0.46, 1.14, 0.53}, "#5B5468" },
  { "door.knob", "ball", {0.20, 0.20, 0.18}, {-0.12, 0.76, 0.62}, "#F6BE3B" },
  { "head.eye_l", "ball", {0.09, 0.13, 0.06}, {-0.12, 1.71, 0.28}, "#2E2433" },
  { "head.eye_r", "ball", {0.09, 0.13, 0.06}, {0.12, 1.71, 0.28}, "#2E2433" },
}, moves.Steps({ legs = {"leg_l", "leg_r"}, arms = {"arm_r"}, head = "head" }, {
  time = 0.34, swing = 30, bounce = 0.07, rock = 7, lean = 10, thick = 0.4, heavy = 1.25,
}), {
  attack = { 0.8,  -- the door hits at 0.3
    { 0.17, toy = { lean = -10, twist = -24, ahead = -0.15 }, door = { ahead = -0.1, twist = -8 }, arm_r = { lift = -25 } },
    { 0.30, toy = { lean = 15, twist = 20, ahead = 0.45 }, door = { ahead = 0.45, twist = 12, up = 0.1 }, arm_r = { lift = -55 } },
    { 0.40, toy = { lean = 12, twist = 18, ahead = 0.42 }, door = { ahead = 0.36, twist = 10, up = 0.08 }, arm_r = { lift = -50 } },
  },
  skill = { 1.2,  -- it stands in the ground at 0.4
    { 0.24, toy = { up = 0.3, lean = -8 }, door = { up = 0.6, lean = -14, aside = 0.3 }, arm_r = { lift = 150 } },
    { 0.40, toy = { tall = 0.84, lean = 6 }, door = { up = -0.06, aside = 0.44, ahead = 0.16 }, arm_r = { lift = 75 } },
    { 0.50, toy = { tall = 0.93, lean = 5 }, door = { aside = 0.44, ahead = 0.16 }, arm_r = { lift = 70 } },
    { 0.95, toy = { tall = 0.9, lean = 7 }, door = { aside = 0.44, ahead = 0.16 }, arm_r = { lift = 70 } },
  },
  cast = { 1,  -- he knocks, twice
    { 0.2, arm_r = { lift = 95, twist = -30 }, door = { aside = 0.25 }, toy = { lean = 3 } },
    { 0.3, arm_r = { lift = 62, twist = -42 }, door = { aside = 0.25, lean = 8 }, toy = { lean = 9 } },
    { 0.45, arm_r = { lift = 95, twist = -30 }, door = { aside = 0.25 }, toy = { lean = 3 } },
    { 0.55, arm_r = { lift = 62, twist = -42 }, door = { aside = 0.25, lean = 8 }, toy = { lean = 9 } },
  },
}, {
  sits = {  -- on his door
    by = {0, -0.28, -0.1},
    { "leg_l", "capsule", {0.30, 0.9, 0.30}, {-0.24, 0.44, 0.36}, "#4A3A48", turn = {90, 0, 0} },
    { "leg_r", "capsule", {0.30, 0.9, 0.30}, {0.24, 0.44, 0.36}, "#4A3A48", turn = {90, 0, 0} },
    { "chest", "box", {0.92, 0.84, 0.56}, {0, 0.76, -0.1}, "#3F7FBF" },
    { "head", "ball", {0.58, 0.60, 0.56}, {0, 1.42, -0.08}, "#F0BE98" },
    { "head.helmet", "ball", {0.70, 0.56, 0.66}, {0, 1.62, -0.18}, "#C3CCD6" },
    { "head.beard", "ball", {0.50, 0.44, 0.30}, {0, 1.22, 0.10}, "#C2622E" },
    { "arm_l", "capsule", {0.24, 0.8, 0.24}, {-0.5, 0.86, 0.16}, "#2F6299", turn = {60, 0, 8} },
    { "arm_r", "capsule", {0.24, 0.8, 0.24}, {0.5, 0.86, 0.16}, "#2F6299", turn = {60, 0, -8} },
    { "scarf", "cone", {0.3, 1.1, 0.10}, {0.1, 1.24, -0.86}, "#E0561F", turn = {-82, 8, 0} },
  },
  outfits = {  -- for the harvest
    brannor_plaid = { ["#3F7FBF"] = "#C24B42", ["#2F6299"] = "#95352F", ["#B9794A"] = "#7A9A54", ["#5B5468"] = "#4E6A3A", ["#C3CCD6"] = "#E9C06A" },
    -- For the fair.
    brannor_tent = { ["#3F7FBF"] = "#2E9494", ["#2F6299"] = "#25797A", ["#B9794A"] = "#F6BE3B", ["#5B5468"] = "#D93A4A", ["#C3CCD6"] = "#FFF6E3" },
    -- From the bridge: the hat, the purse, and a door that is a barrier now.
    brannor_toll = {
      ["#3F7FBF"] = "#4F9163", ["#2F6299"] = "#3C744D", ["#B9794A"] = "#FFF6E3", ["#5B5468"] = "#D93A4A", ["#C3CCD6"] = "#C2622E",
      { "head.band", "cylinder", {0.76, 0.14, 0.74}, {0, 2.00, -0.06}, "#F6BE3B", turn = {-4, 0, 4} },
      { "head.crown", "cylinder", {0.68, 0.42, 0.66}, {-0.01, 2.26, -0.08}, "#9C3350", turn = {-4, 0, 4} },
      { "head.peak", "box", {0.56, 0.05, 0.30}, {0, 1.93, 0.36}, "#2E2433", turn = {12, 0, 4} },
      { "head.badge", "ball", {0.18, 0.18, 0.08}, {0, 2.22, 0.26}, "#FFD66B" },
      { "door.stripe_1", "box", {1.02, 0.20, 0.15}, {-0.46, 0.72, 0.52}, "#D93A4A" },
      { "door.stripe_2", "box", {1.02, 0.20, 0.15}, {-0.46, 0.30, 0.52}, "#D93A4A" },
      { "chest.purse", "ball", {0.30, 0.36, 0.24}, {0.34, 0.70, 0.34}, "#8A5A34" },
    },
  },
})
