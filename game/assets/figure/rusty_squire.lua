-- A column: armour with nobody in it, still on duty. It marches, and it creaks.
local figures, moves = use "figures", use "moves"

return figures.Make("rusty_squire", {
  { "leg_l", "box", {0.26, 0.50, 0.36}, {-0.18, 0.25, 0.03}, "#5E5A66" },
  { "leg_r", "box", {0.26, 0.50, 0.36}, {0.18, 0.25, 0.03}, "#5E5A66" },
  { "chest", "cylinder", {0.78, 0.84, 0.60}, {0, 0.92, 0}, "#8B8792" },
  { "chest.rust", "cylinder", {0.80, 0.16, 0.62}, {0, 0.62, 0}, "#A35A36" },
  { "chest.shoulder_l", "ball", {0.42, 0.36, 0.42}, {-0.48, 1.26, 0}, "#A35A36" },
  { "head", "cylinder", {0.50, 0.58, 0.50}, {0, 1.66, 0}, "#A09CA6" },
  { "head.slit", "box", {0.40, 0.11, 0.10}, {0, 1.72, 0.21}, "#FFE75E", glow = true },
  { "head.plume", "cone", {0.16, 0.56, 0.26}, {0, 2.16, -0.06}, "#8A3B4C", turn = {-18, 0, 0} },
  { "arm_r", "ball", {0.42, 0.36, 0.42}, {0.48, 1.26, 0}, "#8B8792", joint = {0.52, 1.2, 0.12} },
  { "arm_r.lance", "cylinder", {0.09, 2.30, 0.09}, {0.62, 1.20, 0.22}, "#6B5138" },
  { "arm_r.point", "cone", {0.22, 0.42, 0.22}, {0.62, 2.54, 0.22}, "#C3CCD6" },
}, moves.Steps({ legs = {"leg_l", "leg_r"}, head = "head" }, {
  time = 0.32, swing = 34, bounce = 0.05, rock = 5, lean = 3, thick = 0.4, heavy = 1.15,
}), {
  attack = { 0.8,  -- the lance stands level at 0.4
    { 0.22, toy = { lean = -6, twist = 16, ahead = -0.1 }, arm_r = { lean = 84, ahead = -0.35 } },
    { 0.40, toy = { lean = 9, twist = -14, ahead = 0.3 }, arm_r = { lean = 88, ahead = 0.35 }, leg_l = { lift = 30 } },
    { 0.50, toy = { lean = 8, twist = -12, ahead = 0.28 }, arm_r = { lean = 88, ahead = 0.25 }, leg_l = { lift = 24 } },
  },
  skill = { 1.1,  -- present arms
    { 0.3, arm_r = { up = 0.4, tilt = 10 }, toy = { tall = 1.05 }, leg_r = { lift = 50 } },
    { 0.5, arm_r = { up = -0.05 }, toy = { tall = 0.9 }, head = { up = 0.16 } },
    { 0.62, toy = { tall = 1.02 }, head = { up = -0.02 } },
  },
  cast = { 1,  -- its helmet turns, all the way
    { 0.15, head = { up = 0.1 } }, { 0.65, head = { up = 0.12, twist = 360 } }, { 0.8, head = { up = -0.02, twist = 360 } },
    { 1, head = { twist = 360 } },
  },
}, {
  bind = {
    Bind_R_Weapon = { "arm_r", {0.62, 2.7, 0.22} }, Bind_R_Hand = { "arm_r", {0.62, 1.2, 0.22} },
    Bind_Head_Up = { "toy", {0, 2.3, 0} },  -- not over the lance
  },
  outfits = {  -- the one in the town: a cloak, a moustache and a medal for each parade
    captain_rust = {
      ["#8B8792"] = "#6F6A86", ["#A09CA6"] = "#8F8AA6", ["#8A3B4C"] = "#3F7FBF",
      { "head.plume_2", "cone", {0.20, 0.70, 0.30}, {0, 2.22, -0.20}, "#3F7FBF", turn = {-40, 0, 0} },
      { "head.moustache_l", "cone", {0.12, 0.34, 0.10}, {-0.15, 1.56, 0.27}, "#FFF6E3", turn = {0, 0, 112} },
      { "head.moustache_r", "cone", {0.12, 0.34, 0.10}, {0.15, 1.56, 0.27}, "#FFF6E3", turn = {0, 0, -112} },
      { "chest.cloak", "cone", {1.16, 1.30, 0.50}, {0, 0.78, -0.28}, "#3F7FBF" },
      { "chest.medal_1", "cylinder", {0.14, 0.05, 0.14}, {-0.18, 1.06, 0.31}, "#F6BE3B", turn = {90, 0, 0} },
      { "chest.medal_2", "cylinder", {0.14, 0.05, 0.14}, {0.00, 1.02, 0.32}, "#F6BE3B", turn = {90, 0, 0} },
      { "chest.medal_3", "cylinder", {0.14, 0.05, 0.14}, {0.18, 1.06, 0.31}, "#F6BE3B", turn = {90, 0, 0} },
    },
  },
})
