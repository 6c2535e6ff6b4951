-- A bell; her staff is a soup ladle. She waddles, and shakes it at whoever needs it.
local figures, moves = use "figures", use "moves"

return figures.Make("ulm", {
  { "robe", "cone", {1.20, 1.66, 1.10}, {0, 0.83, 0}, "#F3E3C7" },
  { "robe.hem", "cylinder", {1.18, 0.16, 1.08}, {0, 0.09, 0}, "#2E9494" },
  { "robe.shawl", "cone", {0.98, 0.62, 0.86}, {0, 1.06, 0}, "#2E9494" },
  { "head", "ball", {0.50, 0.50, 0.48}, {0, 1.36, 0.05}, "#F0BE98" },
  { "head.hair", "ball", {0.58, 0.48, 0.50}, {0, 1.49, -0.08}, "#DCD8E4" },
  { "head.bun", "ball", {0.28, 0.26, 0.28}, {0, 1.76, -0.08}, "#DCD8E4" },
  { "arm_l", "capsule", {0.18, 0.60, 0.18}, {-0.40, 0.94, 0.14}, "#25797A", turn = {-30, 0, -26} },
  { "arm_r", "capsule", {0.18, 0.56, 0.18}, {0.44, 1.00, 0.18}, "#25797A", turn = {-40, 0, 40} },
  { "arm_r.ladle", "capsule", {0.08, 1.84, 0.08}, {0.62, 0.96, 0.30}, "#7A4E30" },
  { "arm_r.bowl", "ball", {0.42, 0.30, 0.42}, {0.62, 1.92, 0.30}, "#F6BE3B" },
  { "head.eye_l", "ball", {0.08, 0.11, 0.06}, {-0.11, 1.36, 0.28}, "#2E2433" },
  { "head.eye_r", "ball", {0.08, 0.11, 0.06}, {0.11, 1.36, 0.28}, "#2E2433" },
}, moves.Steps({ arms = {"arm_l"}, head = "head" }, {
  time = 0.26, swing = 20, bounce = 0.06, rock = 10, lean = 5, thick = 0.5, heavy = 1.1,
}), {
  attack = { 0.8,  -- the ladle comes down at 0.4
    { 0.24, toy = { lean = -8, twist = 12 }, arm_r = { lean = -36, up = 0.12 }, arm_l = { lift = 30 } },
    { 0.40, toy = { lean = 16, twist = -14, ahead = 0.2 }, arm_r = { lean = 78 }, arm_l = { lift = -30 } },
    { 0.50, toy = { lean = 13, twist = -12, ahead = 0.18 }, arm_r = { lean = 66 }, arm_l = { lift = -25 } },
  },
  skill = { 1.2,  -- soup for everybody at 0.5
    { 0.25, toy = { tall = 0.92 }, arm_r = { tilt = 24, lean = 10 }, arm_l = { lift = 30 } },
    { 0.50, toy = { tall = 1.08, up = 0.1 }, arm_r = { up = 0.4, tilt = -16 }, arm_l = { lift = 110 }, head = { lean = -14 } },
    { 0.70, toy = { tall = 1.03, up = 0.04 }, arm_r = { up = 0.36, tilt = 18 }, arm_l = { lift = 100 }, head = { lean = -10 } },
    { 0.90, toy = { tall = 1.04, up = 0.04 }, arm_r = { up = 0.34, tilt = -14 }, arm_l = { lift = 100 }, head = { lean = -10 } },
  },
  cast = { 1.1,  -- she scolds
    { 0.2, toy = { lean = 8 }, arm_l = { lift = 95, tilt = 10 }, head = { twist = 12 } },
    { 0.35, toy = { lean = 10 }, arm_l = { lift = 70, tilt = 10 }, head = { twist = -12 } },
    { 0.5, toy = { lean = 8 }, arm_l = { lift = 95, tilt = 10 }, head = { twist = 12 } },
    { 0.65, toy = { lean = 10 }, arm_l = { lift = 70, tilt = 10 }, head = { twist = -12 } },
  },
}, {
  outfits = {  -- for other people's weddings
    ulm_plum = { ["#F3E3C7"] = "#F7D6DC", ["#2E9494"] = "#8A4E7D", ["#25797A"] = "#6E3C63", ["#F6BE3B"] = "#D7DEE6" },
    -- For baking.
    ulm_pie = { ["#F3E3C7"] = "#FFF0CF", ["#2E9494"] = "#D9733A", ["#25797A"] = "#B85A28", ["#F6BE3B"] = "#8FBBD6" },
    -- From the quiet stones: moss, and a small milestone that has begun to count her.
    ulm_stone = {
      ["#F3E3C7"] = "#B9B2C0", ["#2E9494"] = "#7BA04C", ["#25797A"] = "#63863C",
      { "head.stone", "box", {0.44, 0.34, 0.34}, {0, 1.90, -0.06}, "#9690A0" },
      { "head.round", "cylinder", {0.44, 0.34, 0.44}, {0, 2.07, -0.06}, "#9690A0", turn = {90, 0, 0} },
      { "head.stone_eye_l", "box", {0.11, 0.06, 0.04}, {-0.10, 2.04, 0.12}, "#FFE75E", turn = {0, 0, -10}, glow = true },
      { "head.stone_eye_r", "box", {0.11, 0.06, 0.04}, {0.10, 2.04, 0.12}, "#FFE75E", turn = {0, 0, 10}, glow = true },
      { "head.moss", "ball", {0.34, 0.14, 0.36}, {-0.12, 2.25, -0.06}, "#7BA04C", turn = {0, 0, 22} },
      { "robe.moss", "ball", {0.50, 0.26, 0.44}, {-0.30, 1.18, 0.02}, "#8DB55A", turn = {0, 0, 30} },
      { "robe.mushroom", "capsule", {0.07, 0.20, 0.07}, {-0.34, 1.36, 0.06}, "#FFF6E3", turn = {0, 0, 12} },
      { "robe.mushroom_cap", "ball", {0.22, 0.14, 0.22}, {-0.36, 1.46, 0.06}, "#D93A4A", turn = {0, 0, 12} },
    },
  },
})
