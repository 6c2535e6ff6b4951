-- A tall triangle with a bow in front. She hardly touches the road.
local figures, moves = use "figures", use "moves"

return figures.Make("sirelle", {
  { "leg_l", "capsule", {0.18, 0.76, 0.18}, {-0.13, 0.38, 0}, "#54405A" },
  { "leg_r", "capsule", {0.18, 0.76, 0.18}, {0.13, 0.38, 0}, "#54405A" },
  { "chest", "capsule", {0.42, 0.84, 0.34}, {0, 1.00, 0}, "#F3E3C7" },
  { "cloak", "cone", {0.96, 1.24, 0.66}, {0, 0.90, -0.12}, "#B63A5E", joint = {0, 1.45, -0.1} },
  { "head", "ball", {0.44, 0.46, 0.44}, {0, 1.50, 0.03}, "#E8AE86" },
  { "head.hood", "cone", {0.62, 0.80, 0.60}, {0, 1.84, -0.18}, "#D14B70", turn = {-34, 0, 0} },
  { "arm_l", "capsule", {0.15, 0.62, 0.15}, {-0.24, 1.18, 0.28}, "#F3E3C7", turn = {-80, -12, 0} },
  { "arm_r", "capsule", {0.15, 0.56, 0.15}, {0.28, 1.10, 0.12}, "#F3E3C7", turn = {-50, 0, 20} },
  { "arm_l.bow_up", "capsule", {0.08, 0.74, 0.08}, {-0.30, 1.50, 0.54}, "#F6BE3B", turn = {-24, 0, 0} },
  { "arm_l.bow_down", "capsule", {0.08, 0.74, 0.08}, {-0.30, 0.86, 0.54}, "#F6BE3B", turn = {24, 0, 0} },
  { "head.eye_l", "ball", {0.08, 0.12, 0.06}, {-0.10, 1.50, 0.24}, "#2E2433" },
  { "head.eye_r", "ball", {0.08, 0.12, 0.06}, {0.10, 1.50, 0.24}, "#2E2433" },
}, moves.Steps({ legs = {"leg_l", "leg_r"}, arms = {"arm_r"}, head = "head" }, {
  time = 0.22, swing = 46, bounce = 0.15, rock = 2, lean = 16, thick = 0.3, heavy = 0.8,
}), {
  attack = { 0.6,  -- the arrow is off at 0.25
    { 0.18, toy = { lean = -4, twist = 26 }, arm_r = { lift = 40, ahead = -0.2 }, head = { twist = -22 } },
    { 0.25, toy = { lean = -5, twist = 28 }, arm_r = { lift = 42, ahead = -0.24 }, head = { twist = -24 } },
    { 0.30, toy = { lean = -10, twist = 30, ahead = -0.06 }, arm_r = { lift = 20, ahead = -0.3, tilt = 40 }, head = { twist = -24 } },
  },
  skill = { 1.6,  -- three arrows into the sky, at 0.4, 0.7 and 1.0
    { 0.30, toy = { lean = -24, up = 0.1 }, arm_l = { lift = 26 }, arm_r = { lift = 60, ahead = -0.2 }, cloak = { lean = -10 } },
    { 0.40, toy = { lean = -30, up = 0.02 }, arm_l = { lift = 30 }, arm_r = { lift = 20, tilt = 40 }, cloak = { lean = 10 } },
    { 0.62, toy = { lean = -24, up = 0.1 }, arm_l = { lift = 26 }, arm_r = { lift = 60, ahead = -0.2 }, cloak = { lean = -10 } },
    { 0.70, toy = { lean = -30, up = 0.02 }, arm_l = { lift = 30 }, arm_r = { lift = 20, tilt = 40 }, cloak = { lean = 10 } },
    { 0.92, toy = { lean = -24, up = 0.1 }, arm_l = { lift = 26 }, arm_r = { lift = 60, ahead = -0.2 }, cloak = { lean = -10 } },
    { 1.00, toy = { lean = -32, up = 0.02 }, arm_l = { lift = 30 }, arm_r = { lift = 10, tilt = 50 }, cloak = { lean = 12 } },
  },
  cast = { 0.9,  -- once around, for the look of it
    { 0.15, toy = { tall = 0.88, twist = -30 } },
    { 0.5, toy = { up = 0.4, twist = 210, tall = 1.06 }, cloak = { lean = 22 }, arm_r = { lift = 90 } },
    { 0.8, toy = { tall = 0.9, twist = 360 } },
    { 0.9, toy = { twist = 360 } },
  },
}, {
  outfits = {  -- for days in the wood
    sirelle_fern = { ["#B63A5E"] = "#3F7A5C", ["#D14B70"] = "#5E9E5F", ["#54405A"] = "#5A4632", ["#F6BE3B"] = "#D8E0D0" },
    -- For the last turn of the wheel.
    sirelle_dusk = { ["#B63A5E"] = "#3C4A8E", ["#D14B70"] = "#5566B4", ["#54405A"] = "#2E3558", ["#F6BE3B"] = "#FFD9A0" },
    -- From the mill: straw, a flour sack, and the crow who stays.
    sirelle_harvest = {
      ["#B63A5E"] = "#E8D6AE", ["#D14B70"] = "#EDB63C", ["#F3E3C7"] = "#A03C50", ["#F6BE3B"] = "#8A5A34",
      { "head.brim", "cylinder", {1.16, 0.06, 1.08}, {0, 1.68, -0.10}, "#D99F2C", turn = {-14, 0, 3} },
      { "head.ribbon", "cylinder", {0.60, 0.10, 0.58}, {0, 1.72, -0.12}, "#D93A4A", turn = {-22, 0, 0} },
      { "head.ear_1", "cone", {0.12, 0.42, 0.09}, {-0.22, 1.90, 0.14}, "#FFD66B", turn = {10, 0, 24} },
      { "head.ear_2", "cone", {0.12, 0.48, 0.09}, {-0.08, 1.94, 0.18}, "#FFD66B", turn = {14, 0, 4} },
      { "head.crow", "ball", {0.24, 0.26, 0.36}, {0, 2.26, -0.36}, "#2E2433" },
      { "head.beak", "cone", {0.10, 0.18, 0.10}, {0, 2.30, -0.12}, "#F08A2B", turn = {90, 0, 0} },
      { "cloak.patch", "box", {0.24, 0.24, 0.04}, {0.16, 0.72, -0.36}, "#C9433F", turn = {14, 0, 10} },
    },
  },
})
