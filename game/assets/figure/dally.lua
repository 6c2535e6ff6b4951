-- A tower of parcels on two short legs: the post. Whatever is on top has not fallen yet.
local figures, moves = use "figures", use "moves"

return figures.Make("dally", {
  { "coat", "cone", {0.78, 0.92, 0.66}, {0, 0.80, 0.02}, "#F6BE3B" },
  { "coat.hem", "cylinder", {0.81, 0.09, 0.69}, {0, 0.39, 0.02}, "#D9911E" },
  { "head", "ball", {0.52, 0.50, 0.48}, {0, 1.30, 0.08}, "#F0BE98" },
  { "head.hair", "ball", {0.58, 0.50, 0.48}, {0, 1.36, 0.00}, "#9C4A26" },
  { "head.braid_l", "capsule", {0.13, 0.44, 0.13}, {-0.33, 1.14, 0.08}, "#9C4A26", turn = {0, 0, -24} },
  { "head.braid_r", "capsule", {0.13, 0.44, 0.13}, {0.33, 1.14, 0.08}, "#9C4A26", turn = {0, 0, 24} },
  { "head.scarf", "cylinder", {0.48, 0.15, 0.46}, {0, 1.06, 0.05}, "#D93A4A" },
  { "head.cap", "cylinder", {0.54, 0.17, 0.52}, {0, 1.57, 0.05}, "#F6BE3B", turn = {-6, 0, 0} },
  { "head.peak", "cylinder", {0.48, 0.05, 0.34}, {0, 1.50, 0.28}, "#43303C", turn = {8, 0, 0} },
  { "leg_l", "capsule", {0.22, 0.46, 0.24}, {-0.17, 0.23, 0.02}, "#5E3426" },
  { "leg_r", "capsule", {0.22, 0.46, 0.24}, {0.17, 0.23, 0.02}, "#5E3426" },
  { "arm_l", "capsule", {0.17, 0.50, 0.17}, {-0.38, 0.90, 0.10}, "#E3A42A", turn = {-24, 0, -24} },
  { "arm_r", "capsule", {0.17, 0.50, 0.17}, {0.40, 0.98, 0.20}, "#E3A42A", turn = {-70, 0, 34} },
  { "arm_r.letter", "box", {0.44, 0.30, 0.04}, {0.50, 1.08, 0.50}, "#FFF6E3", turn = {-10, 0, 10} },
  { "arm_r.seal", "ball", {0.11, 0.11, 0.06}, {0.50, 1.08, 0.53}, "#D93A4A" },
  { "pack", "box", {0.92, 0.56, 0.50}, {0, 1.00, -0.46}, "#A8703F", joint = {0, 0.8, -0.3} },
  { "pack.string_1", "box", {0.10, 0.58, 0.53}, {-0.22, 1.00, -0.46}, "#F3E3C7" },
  { "pack.second", "box", {0.66, 0.46, 0.50}, {0.12, 1.51, -0.46}, "#8FBBD6", turn = {0, 12, 0} },
  { "pack.string_2", "box", {0.68, 0.08, 0.52}, {0.12, 1.51, -0.46}, "#D93A4A", turn = {0, 12, 0} },
  { "pack.third", "box", {1.10, 0.40, 0.56}, {-0.08, 1.94, -0.46}, "#C08550", turn = {0, -8, 3} },
  { "pack.string_3", "box", {0.10, 0.42, 0.59}, {0.18, 1.95, -0.46}, "#FFF6E3", turn = {0, -8, 3} },
  { "pack.hatbox", "cylinder", {0.62, 0.36, 0.62}, {0.14, 2.33, -0.46}, "#FFF6E3", turn = {0, 0, -7} },
  { "pack.ribbon", "cylinder", {0.65, 0.10, 0.65}, {0.14, 2.33, -0.46}, "#D93A4A", turn = {0, 0, -7} },
  { "head.eye_l", "ball", {0.08, 0.12, 0.06}, {-0.11, 1.31, 0.31}, "#2E2433" },
  { "head.eye_r", "ball", {0.08, 0.12, 0.06}, {0.11, 1.31, 0.31}, "#2E2433" },
}, moves.Steps({ legs = {"leg_l", "leg_r"}, arms = {"arm_l", "arm_r"}, head = "head" }, {
  time = 0.2, swing = 42, bounce = 0.07, rock = 7, lean = 12, thick = 0.4, heavy = 0.85,
}), {
  stand = { 2.2, loop = true,  -- the tower leans, she leans against it
    { 0.55, pack = { tilt = 5 }, toy = { tilt = -2 }, head = { tilt = -4 } },
    { 1.1, pack = { tilt = 0 }, toy = { tall = 1.03 } },
    { 1.65, pack = { tilt = -5 }, toy = { tilt = 2 }, head = { tilt = 4 } },
  },
  attack = { 0.6,  -- a parcel leaves at 0.3
    { 0.16, toy = { lean = -8, twist = 18 }, arm_r = { lift = 80 }, pack = { lean = -8 } },
    { 0.30, toy = { lean = 14, twist = -16 }, arm_r = { lift = -10 }, pack = { lean = 10 } },
    { 0.40, toy = { lean = 10, twist = -12 }, arm_r = { lift = -6 }, pack = { lean = 6 } },
  },
  skill = { 1.2,  -- post for everybody at 0.5
    { 0.24, toy = { tall = 0.84 }, arm_l = { lift = -20 }, arm_r = { lift = -20 }, pack = { up = -0.04 } },
    { 0.50, toy = { tall = 1.1, up = 0.26 }, arm_l = { lift = 160 }, arm_r = { lift = 120 }, pack = { up = 0.3, tilt = 8 }, head = { lean = -16 } },
    { 0.72, toy = { tall = 0.92 }, arm_l = { lift = 130 }, arm_r = { lift = 100 }, pack = { up = 0.05, tilt = -10 }, head = { lean = -8 } },
    { 0.92, toy = { tall = 1.02 }, arm_l = { lift = 60 }, arm_r = { lift = 50 }, pack = { tilt = 6 } },
  },
  cast = { 1.3,  -- she looks for a letter, and finds another one
    { 0.3, toy = { twist = -24, lean = 6 }, head = { twist = -30 }, arm_l = { lift = 60 }, pack = { tilt = 8 } },
    { 0.65, toy = { twist = 24, lean = 6 }, head = { twist = 30 }, arm_l = { lift = 20 }, pack = { tilt = -9 } },
    { 0.95, toy = { lean = -4 }, arm_r = { lift = 70 }, head = { lean = -10 } },
  },
}, {
  bind = { Bind_Bullet = { "arm_r", {0.50, 1.08, 0.6} }, Bind_R_Weapon = { "arm_r", {0.50, 1.08, 0.50} } },
  outfits = {
    dally_rain = { ["#F6BE3B"] = "#4FA6C4", ["#D9911E"] = "#35809C", ["#E3A42A"] = "#4393B0", ["#D93A4A"] = "#F6BE3B", ["#5E3426"] = "#F6BE3B" },
    -- For love letters.
    dally_plum = { ["#F6BE3B"] = "#B065A8", ["#D9911E"] = "#7F3F7A", ["#E3A42A"] = "#9C5595", ["#D93A4A"] = "#F6BE3B", ["#5E3426"] = "#4A2E55" },
    -- From the bay: its lid for a hat, and the pot is on top. Somebody still lives there.
    dally_teapot = {
      ["#F6BE3B"] = "#F4EAD4", ["#D9911E"] = "#3F7FBF", ["#E3A42A"] = "#5E93BF", ["#43303C"] = "#3F7FBF", ["#9C4A26"] = "#A8502E",
      { "head.knob", "ball", {0.20, 0.20, 0.20}, {0, 1.72, 0.04}, "#3F7FBF" },
      { "pack.pot", "ball", {0.90, 0.72, 0.84}, {0.14, 2.45, -0.46}, "#F4EAD4", turn = {0, 0, -7} },
      { "pack.belt", "cylinder", {0.91, 0.11, 0.85}, {0.14, 2.45, -0.46}, "#3F7FBF", turn = {0, 0, -7} },
      { "pack.spout", "cone", {0.30, 0.64, 0.30}, {-0.42, 2.61, -0.46}, "#F4EAD4", turn = {0, 0, 46} },
      { "pack.lip", "cylinder", {0.13, 0.09, 0.13}, {-0.61, 2.79, -0.46}, "#3F7FBF", turn = {0, 0, 46} },
      { "pack.handle_1", "capsule", {0.10, 0.38, 0.10}, {0.74, 2.39, -0.46}, "#F4EAD4", turn = {0, 0, -7} },
      { "pack.handle_2", "capsule", {0.10, 0.30, 0.10}, {0.64, 2.55, -0.46}, "#F4EAD4", turn = {0, 0, 60} },
      { "pack.handle_3", "capsule", {0.10, 0.30, 0.10}, {0.60, 2.23, -0.46}, "#F4EAD4", turn = {0, 0, -70} },
      { "pack.stalk_l", "capsule", {0.08, 0.30, 0.08}, {0.07, 2.85, -0.42}, "#B4604A", turn = {0, 0, 8} },
      { "pack.stalk_r", "capsule", {0.08, 0.30, 0.08}, {0.28, 2.83, -0.42}, "#B4604A", turn = {0, 0, -16} },
      { "pack.eye_l", "ball", {0.18, 0.17, 0.16}, {0.05, 3.01, -0.40}, "#FFE75E", glow = true },
      { "pack.eye_r", "ball", {0.18, 0.17, 0.16}, {0.32, 2.98, -0.40}, "#FFE75E", glow = true },
    },
  },
})
