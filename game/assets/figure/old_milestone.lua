-- An arch of stone, 3.3 m, the end of each chapter: it has counted travellers for 300 years, and is not in a hurry.
local figures, moves = use "figures", use "moves"

return figures.Make("old_milestone", {
  { "leg_l", "box", {0.64, 0.86, 0.70}, {-0.52, 0.43, 0}, "#7C7788" },
  { "leg_r", "box", {0.64, 0.86, 0.70}, {0.52, 0.43, 0}, "#7C7788" },
  { "chest", "box", {1.86, 1.24, 1.06}, {0, 1.44, 0}, "#9690A0", turn = {0, 0, 2} },
  { "head", "box", {1.04, 0.86, 0.70}, {0, 2.40, 0.12}, "#B5AEBC" },
  { "head.top", "cylinder", {1.04, 0.70, 1.04}, {0, 2.83, 0.12}, "#B5AEBC", turn = {90, 0, 0} },
  { "head.eye_l", "box", {0.24, 0.13, 0.06}, {-0.23, 2.56, 0.48}, "#FFE75E", turn = {0, 0, -10}, glow = true },
  { "head.eye_r", "box", {0.24, 0.13, 0.06}, {0.23, 2.56, 0.48}, "#FFE75E", turn = {0, 0, 10}, glow = true },
  { "chest.moss", "ball", {1.10, 0.40, 0.96}, {-0.72, 2.08, -0.04}, "#5F7F3E" },
  { "arm_l", "box", {0.56, 1.20, 0.60}, {-1.28, 1.42, 0.10}, "#7C7788", turn = {0, 0, -8} },
  { "arm_r", "box", {0.56, 1.20, 0.60}, {1.28, 1.42, 0.10}, "#7C7788", turn = {0, 0, 8} },
  { "arm_l.fist", "box", {0.80, 0.66, 0.80}, {-1.38, 0.66, 0.18}, "#B5AEBC", turn = {0, 14, 0} },
  { "arm_r.fist", "box", {0.80, 0.66, 0.80}, {1.38, 0.66, 0.18}, "#B5AEBC", turn = {0, -14, 0} },
}, moves.Steps({ legs = {"leg_l", "leg_r"}, arms = {"arm_l", "arm_r"}, head = "head" }, {
  time = 0.6, swing = 22, bounce = 0.06, rock = 6, lean = 5, thick = 0.7, heavy = 1.9,
}), {
  attack = { 1.2,  -- one traveller, at 0.7
    { 0.40, toy = { lean = -6, twist = 14 }, arm_r = { lift = 150 }, head = { lean = -6 } },
    { 0.56, toy = { lean = -7, twist = 15 }, arm_r = { lift = 158 }, head = { lean = -7 } },
    { 0.70, toy = { lean = 14, twist = -12 }, arm_r = { lift = 48 }, head = { lean = 10 } },
    { 0.84, toy = { lean = 12, twist = -10 }, arm_r = { lift = 54 }, head = { lean = 8 } },
  },
  skill = { 2,  -- all of them, at 1.0 and 1.2
    { 0.50, toy = { lean = -8, tall = 1.04 }, arm_l = { lift = 150 }, arm_r = { lift = 150 }, head = { lean = -10 } },
    { 0.86, toy = { lean = -10, tall = 1.05 }, arm_l = { lift = 160 }, arm_r = { lift = 160 }, head = { lean = -12 } },
    { 1.00, toy = { lean = 16, tall = 0.94 }, arm_l = { lift = 46 }, arm_r = { lift = 46 }, head = { lean = 12 } },
    { 1.10, toy = { lean = 10, up = 0.12 }, arm_l = { lift = 66 }, arm_r = { lift = 66 } },
    { 1.20, toy = { lean = 16, tall = 0.95 }, arm_l = { lift = 46 }, arm_r = { lift = 46 }, head = { lean = 12 } },
    { 1.50, toy = { lean = 14, tall = 0.97 }, arm_l = { lift = 48 }, arm_r = { lift = 48 }, head = { lean = 8 } },
  },
  cast = { 1.6,  -- it counts
    { 0.4, arm_l = { lift = 60 }, head = { tilt = 8 } }, { 0.8, arm_r = { lift = 60 }, head = { tilt = -8 } },
    { 1.2, arm_l = { lift = 60 }, arm_r = { lift = 60 }, head = { lean = 12 } },
  },
  float = { 1.2, loop = true,  -- upright, or no bubble would hold it
    { 0, toy = { lean = -10, up = 0.1 }, arm_l = { lift = -40 }, arm_r = { lift = 40 }, head = { lean = 10 } },
    { 0.6, toy = { lean = -6, up = 0.2, tilt = 5 }, arm_l = { lift = 40 }, arm_r = { lift = -40 }, head = { lean = 5 } },
  },
  reel = { 1.6,  -- once, and then it stands again
    { 0.4, toy = { tilt = 10, twist = 8 }, arm_l = { lift = 24 }, arm_r = { lift = 24 }, head = { tilt = 16 } },
    { 0.8, toy = { lean = -9 }, arm_l = { lift = 30 }, arm_r = { lift = 30 }, head = { lean = -12 } },
    { 1.2, toy = { tilt = -10, twist = -8 }, arm_l = { lift = 24 }, arm_r = { lift = 24 }, head = { tilt = -16 } },
  },
}, {
  bind = {
    Bind_Hit = { "toy", {0, 1.65, 0.8} },  -- before the stone: within it, nobody would see a blow
    Bind_Head_Up = { "toy", {0, 3.4, 0}, 1.6 },
    Base_Root = { "ground", {0, 0, 0}, 1.8 },  -- flames and bubbles around all of it
  },
})
