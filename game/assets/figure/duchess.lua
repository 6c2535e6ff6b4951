-- A 2 on two flat feet: a goose who owns the pond, and whatever lies around it. She wears the crown when she fights, too.
local figures, moves = use "figures", use "moves"

return figures.Make("duchess", {
  { "body", "ball", {0.98, 0.88, 1.34}, {0, 0.78, -0.10}, "#FFF9EE", turn = {-12, 0, 0} },
  { "body.breast", "ball", {0.84, 0.84, 0.72}, {0, 0.80, 0.26}, "#FFFFFF" },
  { "body.tail", "cone", {0.50, 0.56, 0.22}, {0, 1.10, -0.84}, "#E4E0EA", turn = {-52, 0, 0} },
  { "head", "capsule", {0.26, 1.06, 0.26}, {0, 1.46, 0.42}, "#FFF9EE", turn = {-8, 0, 0}, joint = {0, 1.0, 0.44} },
  { "head.ribbon", "cylinder", {0.33, 0.13, 0.33}, {0, 1.22, 0.45}, "#D93A4A", turn = {-8, 0, 0} },
  { "head.bow_l", "ball", {0.26, 0.18, 0.10}, {-0.14, 1.22, 0.64}, "#D93A4A", turn = {0, 0, 20} },
  { "head.bow_r", "ball", {0.26, 0.18, 0.10}, {0.14, 1.22, 0.64}, "#D93A4A", turn = {0, 0, -20} },
  { "head.face", "ball", {0.44, 0.42, 0.52}, {0, 1.98, 0.44}, "#FFF9EE" },
  { "head.beak", "cone", {0.26, 0.48, 0.20}, {0, 1.94, 0.86}, "#F6922B", turn = {96, 0, 0} },
  { "head.crown", "cylinder", {0.28, 0.12, 0.28}, {0, 2.22, 0.38}, "#F6BE3B", turn = {-10, 0, 0} },
  { "head.point_1", "cone", {0.11, 0.20, 0.11}, {-0.10, 2.36, 0.42}, "#F6BE3B" },
  { "head.point_2", "cone", {0.11, 0.20, 0.11}, {0.10, 2.36, 0.42}, "#F6BE3B" },
  { "head.point_3", "cone", {0.11, 0.20, 0.11}, {0, 2.34, 0.26}, "#F6BE3B" },
  { "arm_l", "ball", {0.18, 0.62, 1.02}, {-0.50, 0.86, -0.20}, "#DCE3F0", turn = {-18, 0, 0}, joint = {-0.42, 1.04, 0.16} },
  { "arm_r", "ball", {0.18, 0.62, 1.02}, {0.50, 0.86, -0.20}, "#DCE3F0", turn = {-18, 0, 0}, joint = {0.42, 1.04, 0.16} },
  { "leg_l", "capsule", {0.13, 0.50, 0.13}, {-0.20, 0.24, 0}, "#F6922B" },
  { "leg_l.foot", "ball", {0.32, 0.08, 0.42}, {-0.20, 0.04, 0.10}, "#F6922B" },
  { "leg_r", "capsule", {0.13, 0.50, 0.13}, {0.20, 0.24, 0}, "#F6922B" },
  { "leg_r.foot", "ball", {0.32, 0.08, 0.42}, {0.20, 0.04, 0.10}, "#F6922B" },
  { "head.eye_l", "ball", {0.07, 0.13, 0.11}, {-0.19, 2.02, 0.55}, "#2E2433" },
  { "head.eye_r", "ball", {0.07, 0.13, 0.11}, {0.19, 2.02, 0.55}, "#2E2433" },
}, moves.Steps({ legs = {"leg_l", "leg_r"}, head = "head" }, {
  time = 0.2, swing = 38, bounce = 0.08, rock = 9, lean = 12, thick = 0.5, heavy = 0.9,
}), {
  attack = { 0.6,  -- the beak arrives at 0.25
    { 0.14, toy = { lean = -8, ahead = -0.1 }, head = { lean = -24 } },
    { 0.25, toy = { lean = 14, ahead = 0.3 }, head = { lean = 74 }, arm_l = { tilt = 26 }, arm_r = { tilt = -26 } },
    { 0.33, toy = { lean = 10, ahead = 0.26 }, head = { lean = 60 }, arm_l = { tilt = 18 }, arm_r = { tilt = -18 } },
  },
  skill = { 1.5,  -- everybody hears it at 0.6
    { 0.35, toy = { lean = -14, tall = 1.08 }, head = { lean = -26 }, arm_l = { tilt = -70 }, arm_r = { tilt = 70 } },
    { 0.60, toy = { lean = 12, tall = 0.92, ahead = 0.14 }, head = { lean = 40, long = 1.1 }, arm_l = { tilt = -112 }, arm_r = { tilt = 112 } },
    { 0.75, toy = { lean = 10, ahead = 0.14 }, head = { lean = 34, twist = 9 }, arm_l = { tilt = -86 }, arm_r = { tilt = 86 } },
    { 0.90, toy = { lean = 12, ahead = 0.14 }, head = { lean = 40, twist = -9 }, arm_l = { tilt = -112 }, arm_r = { tilt = 112 } },
    { 1.05, toy = { lean = 8, ahead = 0.1 }, head = { lean = 30, twist = 9 }, arm_l = { tilt = -86 }, arm_r = { tilt = 86 } },
  },
  cast = { 1.2,  -- she may be admired, from both sides
    { 0.3, toy = { tall = 1.05 }, head = { lean = -14, twist = 50 } },
    { 0.55, toy = { tall = 1.05 }, head = { lean = -14, twist = 50 } },
    { 0.8, toy = { tall = 1.05 }, head = { lean = -14, twist = -50 } },
    { 1.0, toy = { tall = 1.05 }, head = { lean = -14, twist = -50 } },
  },
}, {
  bind = { Bind_Bullet = { "head", {0, 1.94, 1.1} }, Bind_R_Weapon = { "head", {0, 1.94, 1.1} } },
  outfits = {  -- for calling on somebody at night
    duchess_swan = { ["#FFF9EE"] = "#4A4560", ["#FFFFFF"] = "#57526E", ["#E4E0EA"] = "#36324A", ["#DCE3F0"] = "#36324A", ["#F6922B"] = "#D93A4A", ["#D93A4A"] = "#E8E4EE", ["#2E2433"] = "#FFE08A" },
    -- After a swim.
    duchess_pond = { ["#FFF9EE"] = "#BFE0CC", ["#FFFFFF"] = "#D8EFDF", ["#E4E0EA"] = "#8FC2A4", ["#DCE3F0"] = "#8FC2A4", ["#D93A4A"] = "#3F7FBF" },
  },
})
