-- A tall line with a light at its end: the lamplighter. He sways like his own flame.
local figures, moves = use "figures", use "moves"

return figures.Make("tallow", {
  { "coat", "cone", {0.92, 1.48, 0.80}, {0, 0.74, 0}, "#6F55A8" },
  { "head", "ball", {0.46, 0.46, 0.44}, {0, 1.32, 0.02}, "#C98A62" },
  { "head.scarf", "cylinder", {0.50, 0.16, 0.48}, {0, 1.12, 0}, "#F6BE3B" },
  { "hat", "cylinder", {0.80, 0.07, 0.80}, {0, 1.55, -0.02}, "#54437A", turn = {-8, 0, 4} },
  { "hat.top", "cylinder", {0.44, 0.52, 0.44}, {-0.02, 1.82, -0.06}, "#54437A", turn = {-8, 0, 4} },
  { "arm_l", "capsule", {0.16, 0.54, 0.16}, {-0.30, 0.92, 0.08}, "#57428A", turn = {-20, 0, -22} },
  { "arm_r", "capsule", {0.16, 0.60, 0.16}, {0.38, 1.00, 0.14}, "#57428A", turn = {-40, 0, 52} },
  { "arm_r.pole", "capsule", {0.07, 2.40, 0.07}, {0.62, 1.22, 0.24}, "#7A4E30", turn = {4, 0, 0} },
  { "arm_r.lamp", "ball", {0.34, 0.38, 0.34}, {0.62, 2.36, 0.46}, "#FFD66B", glow = true },
  { "arm_r.lid", "cone", {0.42, 0.24, 0.42}, {0.62, 2.62, 0.46}, "#43303C" },
  { "head.eye_l", "ball", {0.08, 0.12, 0.06}, {-0.10, 1.33, 0.23}, "#2E2433" },
  { "head.eye_r", "ball", {0.08, 0.12, 0.06}, {0.10, 1.33, 0.23}, "#2E2433" },
}, moves.Steps({ arms = {"arm_l"} }, {
  time = 0.3, swing = 30, bounce = 0.1, rock = 6, lean = 8, thick = 0.35, heavy = 0.95,
}), {
  attack = { 0.7,  -- a spark leaves the lamp at 0.35
    { 0.20, toy = { lean = -8, twist = 14 }, arm_r = { lean = -26 }, hat = { up = 0.02 } },
    { 0.35, toy = { lean = 12, twist = -10 }, arm_r = { lean = 46 }, hat = { up = 0.03 } },
    { 0.44, toy = { lean = 9, twist = -8 }, arm_r = { lean = 38 } },
  },
  skill = { 1.4,  -- the lamp falls from on high at 0.8
    { 0.40, toy = { tall = 1.1, up = 0.05, lean = -6 }, arm_r = { up = 0.45, tilt = 10 }, arm_l = { lift = 140 }, hat = { up = 0.06 } },
    { 0.62, toy = { tall = 1.12, up = 0.08, lean = -8 }, arm_r = { up = 0.55, tilt = -6 }, arm_l = { lift = 150 }, hat = { up = 0.08 } },
    { 0.80, toy = { tall = 0.84, lean = 12 }, arm_r = { up = -0.1, lean = 64 }, arm_l = { lift = -30 }, hat = { up = 0.28, lean = -14 } },
    { 0.95, toy = { tall = 0.92, lean = 10 }, arm_r = { lean = 56 }, arm_l = { lift = -20 }, hat = { up = 0 } },
  },
  cast = { 1,  -- he raises his hat
    { 0.3, toy = { lean = 14 }, arm_l = { lift = 150, tilt = -20 }, hat = { up = 0.34, aside = -0.12, tilt = 18 } },
    { 0.6, toy = { lean = 18 }, arm_l = { lift = 150, tilt = -20 }, hat = { up = 0.36, aside = -0.14, tilt = 24 } },
  },
}, {
  bind = { Bind_Bullet = { "arm_r", {0.62, 2.36, 0.46} }, Bind_R_Weapon = { "arm_r", {0.62, 2.36, 0.46} } },
  outfits = {  -- for the longest night
    tallow_snow = { ["#6F55A8"] = "#E8E4EE", ["#54437A"] = "#3C4A6E", ["#57428A"] = "#CFC9DA", ["#F6BE3B"] = "#D93A4A", ["#FFD66B"] = "#9FE3F2" },
    -- So that fireflies like him.
    tallow_moss = { ["#6F55A8"] = "#4E8A5C", ["#54437A"] = "#2F5A44", ["#57428A"] = "#3F744C", ["#F6BE3B"] = "#F0692B", ["#FFD66B"] = "#D8F59A" },
    -- From the town: a helmet with nobody in it, a moustache, and a medal for each parade.
    tallow_parade = {
      ["#6F55A8"] = "#B9613A", ["#57428A"] = "#96492A", ["#54437A"] = "#A7A3B8", ["#F6BE3B"] = "#3F7FBF",
      { "hat.slit", "box", {0.34, 0.09, 0.10}, {-0.02, 1.82, 0.14}, "#FFE75E", turn = {-8, 0, 4}, glow = true },
      { "hat.rim", "cylinder", {0.47, 0.08, 0.47}, {-0.03, 2.04, -0.09}, "#6F6A86", turn = {-8, 0, 4} },
      { "hat.plume_1", "cone", {0.20, 0.62, 0.28}, {-0.05, 2.36, -0.14}, "#3F7FBF", turn = {-16, 0, 4} },
      { "hat.plume_2", "cone", {0.22, 0.66, 0.30}, {-0.05, 2.28, -0.32}, "#3F7FBF", turn = {-48, 0, 4} },
      { "head.moustache_l", "cone", {0.11, 0.28, 0.09}, {-0.12, 1.24, 0.24}, "#FFF6E3", turn = {0, 0, 108} },
      { "head.moustache_r", "cone", {0.11, 0.28, 0.09}, {0.12, 1.24, 0.24}, "#FFF6E3", turn = {0, 0, -108} },
      { "coat.medal_1", "ball", {0.11, 0.11, 0.05}, {-0.14, 0.84, 0.17}, "#FFD66B" },
      { "coat.medal_2", "ball", {0.11, 0.11, 0.05}, {0.00, 0.80, 0.20}, "#FFD66B" },
      { "coat.medal_3", "ball", {0.11, 0.11, 0.05}, {0.14, 0.84, 0.17}, "#FFD66B" },
    },
  },
})
