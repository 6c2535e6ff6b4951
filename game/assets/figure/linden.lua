-- A mushroom, as far as one can see from afar: her hat is a hive, and somebody is always coming home to it.
local figures, moves = use "figures", use "moves"

local parts = {
  { "dress", "cone", {0.82, 1.42, 0.74}, {0, 0.71, 0}, "#8FBF4D" },
  { "dress.hem", "cylinder", {0.82, 0.12, 0.74}, {0, 0.08, 0}, "#FFF6E3" },
  { "dress.belt", "cylinder", {0.56, 0.09, 0.51}, {0, 0.64, 0}, "#5F8A34" },
  { "head", "ball", {0.50, 0.50, 0.46}, {0, 1.40, 0.12}, "#E0A880" },
  { "head.veil", "ball", {0.78, 0.78, 0.64}, {0, 1.36, -0.08}, "#FFFBF0" },
  { "head.hair", "ball", {0.50, 0.26, 0.40}, {0, 1.56, 0.13}, "#7A3B22" },
  { "hat", "ball", {1.56, 0.20, 1.36}, {0, 1.70, -0.16}, "#FFF0CC", turn = {-9, 0, 0} },
  { "hat.hive_1", "ball", {0.96, 0.36, 0.96}, {0, 1.84, -0.16}, "#E9C06A" },
  { "hat.hive_2", "ball", {0.88, 0.36, 0.88}, {0, 2.03, -0.19}, "#DDB05A" },
  { "hat.hive_3", "ball", {0.70, 0.34, 0.70}, {0, 2.21, -0.22}, "#E9C06A" },
  { "hat.hive_4", "ball", {0.42, 0.26, 0.42}, {0, 2.36, -0.24}, "#DDB05A" },
  { "hat.door", "ball", {0.22, 0.20, 0.12}, {0, 1.93, 0.30}, "#43303C" },
  { "arm_l", "capsule", {0.15, 0.54, 0.15}, {-0.30, 0.96, 0.14}, "#7DAA40", turn = {-44, 0, -20} },
  { "arm_l.pot", "ball", {0.42, 0.38, 0.42}, {-0.38, 0.80, 0.42}, "#B9794A" },
  { "arm_l.honey", "cylinder", {0.30, 0.10, 0.30}, {-0.38, 0.97, 0.42}, "#F6B32E" },
  { "arm_l.drop", "ball", {0.12, 0.22, 0.10}, {-0.34, 0.89, 0.60}, "#F6B32E" },
  { "arm_l.spoon", "capsule", {0.05, 0.36, 0.05}, {-0.46, 1.12, 0.42}, "#7A4E30", turn = {0, 0, 22} },
  { "arm_r", "capsule", {0.15, 0.54, 0.15}, {0.34, 1.04, 0.14}, "#7DAA40", turn = {-60, 0, 44} },
  { "bees", "ball", {0.13, 0.11, 0.17}, {0.92, 2.02, 0.20}, "#FFD23F", glow = true, joint = {0, 2.0, 0} },
  { "head.eye_l", "ball", {0.08, 0.12, 0.06}, {-0.11, 1.40, 0.34}, "#2E2433" },
  { "head.eye_r", "ball", {0.08, 0.12, 0.06}, {0.11, 1.40, 0.34}, "#2E2433" },
}
for i, place in ipairs { {-0.86, 2.30, 0.30}, {0.44, 2.52, -0.62}, {-0.52, 1.94, -0.80}, {0.30, 2.34, 0.86} } do
  parts[#parts + 1] = { "bees.bee_" .. i, "ball", {0.13, 0.11, 0.17}, place, "#FFD23F", glow = true }
end

return figures.Make("linden", parts, moves.Steps({ arms = {"arm_l", "arm_r"}, head = "head" }, {
  time = 0.34, swing = 14, bounce = 0.05, rock = 4, lean = 4, thick = 0.4, heavy = 1,
}), {
  stand = { 3, loop = true,  -- the bees go round
    { 0.75, toy = { tall = 1.02 }, bees = { twist = 90, up = 0.08 }, hat = { tilt = 2 } },
    { 1.5, toy = { tall = 1 }, bees = { twist = 180, up = 0 }, hat = { tilt = 0 } },
    { 2.25, toy = { tall = 1.02 }, bees = { twist = 270, up = 0.08 }, hat = { tilt = -2 } },
    { 3, bees = { twist = 360 } },
  },
  attack = { 0.7,  -- she points, and one goes to look, at 0.3
    { 0.16, toy = { lean = -5 }, arm_r = { lift = -20 }, bees = { up = 0.1 } },
    { 0.30, toy = { lean = 10 }, arm_r = { lift = 44 }, bees = { ahead = 0.3 }, hat = { lean = 5 } },
    { 0.46, toy = { lean = 8 }, arm_r = { lift = 40 }, bees = { ahead = 0.2 } },
  },
  skill = { 1.4,  -- the hat is raised, and out they come, at 0.6
    { 0.30, toy = { tall = 0.9 }, arm_r = { lift = 70 }, arm_l = { lift = 20 } },
    { 0.60, toy = { tall = 1.08, up = 0.05 }, arm_r = { lift = 130 }, hat = { up = 0.42, tilt = -10 }, bees = { up = 0.4, grow = 1.5, twist = 180 } },
    { 0.95, toy = { tall = 1.04 }, arm_r = { lift = 130 }, hat = { up = 0.38, tilt = 8 }, bees = { up = 0.3, grow = 1.8, twist = 340 } },
    { 1.4, bees = { twist = 360 } },
  },
  cast = { 1.5,  -- she tells them something
    { 0.3, toy = { lean = 8 }, arm_r = { lift = 70, tilt = 24 }, head = { tilt = 10 }, bees = { twist = 50, grow = 0.7 } },
    { 0.8, toy = { lean = 10 }, arm_r = { lift = 74, tilt = 26 }, head = { tilt = 14 }, bees = { twist = 60, grow = 0.62 } },
    { 1.1, toy = { lean = -4 }, head = { lean = -8 }, bees = { twist = 220, grow = 1.3 } },
    { 1.5, bees = { twist = 360 } },
  },
}, {
  bind = { Bind_Bullet = { "hat", {0, 1.95, 0.6} } },
  outfits = {
    linden_heather = { ["#8FBF4D"] = "#B583CC", ["#5F8A34"] = "#7D5496", ["#7DAA40"] = "#A271BA" },
    -- When the clover is out.
    linden_clover = { ["#8FBF4D"] = "#E07F92", ["#5F8A34"] = "#4E8A5C", ["#7DAA40"] = "#CC6A80" },
    -- From the last lamp: the bees have a nightcap now, and the pot a candle that nobody puts out.
    linden_night = {
      ["#8FBF4D"] = "#7C80B4", ["#5F8A34"] = "#4A4F86", ["#7DAA40"] = "#676BA0", ["#B9794A"] = "#C9982F", ["#F6B32E"] = "#FFF6E3",
      { "hat.band", "cylinder", {0.82, 0.18, 0.82}, {0, 2.20, -0.21}, "#FFF6E3", turn = {-8, 0, 0} },
      { "hat.cap", "cone", {0.78, 0.84, 0.78}, {0, 2.64, -0.28}, "#4A4F86", turn = {-12, 0, 0} },
      { "hat.tip", "cone", {0.34, 0.80, 0.32}, {0.28, 2.76, -0.38}, "#4A4F86", turn = {0, 0, -116} },
      { "hat.bobble", "ball", {0.24, 0.24, 0.24}, {0.70, 2.54, -0.38}, "#FFF6E3" },
      { "arm_l.candle", "cylinder", {0.14, 0.36, 0.14}, {-0.36, 1.12, 0.44}, "#FFF6E3" },
      { "arm_l.flame", "ball", {0.13, 0.22, 0.13}, {-0.36, 1.42, 0.44}, "#FFC34D", glow = true },
    },
  },
})
