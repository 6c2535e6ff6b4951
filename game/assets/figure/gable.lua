-- A house with a snail under it. There is a light on.
local figures, moves = use "figures", use "moves"

return figures.Make("gable", {
  { "foot", "ball", {0.80, 0.42, 2.16}, {0, 0.20, -0.04}, "#F4A6B5" },
  { "foot.hem", "ball", {0.94, 0.16, 2.30}, {0, 0.07, -0.04}, "#E0879B" },
  { "head", "capsule", {0.42, 0.98, 0.42}, {0, 0.62, 0.86}, "#F4A6B5", turn = {14, 0, 0}, joint = {0, 0.26, 0.74} },
  { "head.face", "ball", {0.52, 0.48, 0.50}, {0, 1.02, 0.98}, "#F4A6B5" },
  { "head.stalk_l", "capsule", {0.09, 0.46, 0.09}, {-0.17, 1.40, 1.00}, "#F4A6B5", turn = {0, 0, 12} },
  { "head.stalk_r", "capsule", {0.09, 0.46, 0.09}, {0.17, 1.40, 1.00}, "#F4A6B5", turn = {0, 0, -12} },
  { "head.ball_l", "ball", {0.22, 0.22, 0.22}, {-0.22, 1.64, 1.00}, "#FFF6E3" },
  { "head.ball_r", "ball", {0.22, 0.22, 0.22}, {0.22, 1.64, 1.00}, "#FFF6E3" },
  { "head.eye_l", "ball", {0.11, 0.14, 0.08}, {-0.22, 1.64, 1.09}, "#2E2433" },
  { "head.eye_r", "ball", {0.11, 0.14, 0.08}, {0.22, 1.64, 1.09}, "#2E2433" },
  { "head.cheek_l", "ball", {0.11, 0.08, 0.05}, {-0.18, 0.98, 1.19}, "#E0708A" },
  { "head.cheek_r", "ball", {0.11, 0.08, 0.05}, {0.18, 0.98, 1.19}, "#E0708A" },
  { "house", "cylinder", {1.20, 0.96, 1.20}, {0, 0.82, -0.42}, "#F3E3C7", joint = {0, 0.36, -0.42} },
  { "house.base", "cylinder", {1.28, 0.14, 1.28}, {0, 0.41, -0.42}, "#A89A94" },
  { "house.roof", "cone", {1.70, 1.00, 1.70}, {0, 1.76, -0.42}, "#6DB4D4" },
  { "house.eaves", "cylinder", {1.68, 0.08, 1.68}, {0, 1.28, -0.42}, "#4A8DB0" },
  { "house.chimney", "box", {0.24, 0.56, 0.24}, {0.31, 2.00, -0.68}, "#A89A94" },
  { "house.pot", "cylinder", {0.30, 0.08, 0.30}, {0.31, 2.28, -0.68}, "#6B6078" },
  { "house.door", "box", {0.10, 0.60, 0.36}, {0.57, 0.72, -0.60}, "#7A4E30" },
  { "house.window_r", "box", {0.10, 0.30, 0.32}, {0.55, 0.92, -0.10}, "#FFD66B", glow = true, turn = {0, -29, 0} },
  { "house.window_l", "box", {0.10, 0.30, 0.32}, {-0.59, 0.90, -0.42}, "#FFD66B", glow = true },
}, moves.Gallop({ legs = {}, head = "head" }, { time = 0.5, bounce = 0, rock = 3, thick = 0.7, heavy = 1.4 }), {
  stand = { 3, loop = true,
    { 0.75, toy = { tall = 1.02 }, head = { twist = 14, lean = 3 } },
    { 1.5, toy = { tall = 1 }, head = { lean = -3 }, house = { tilt = 1.5 } },
    { 2.25, toy = { tall = 1.02 }, head = { twist = -14, lean = 3 } },
  },
  run = { 0.5, loop = true,  -- first the snail, then the house
    { 0, toy = { long = 0.9, tall = 1.05 }, head = { lean = -12 }, house = { lean = 7 } },
    { 0.25, toy = { long = 1.14, tall = 0.95 }, head = { lean = 16 }, house = { lean = -8 } },
  },
  walk = { 0.9, loop = true,
    { 0, toy = { long = 0.94, tall = 1.03 }, head = { lean = -7 }, house = { lean = 4 } },
    { 0.45, toy = { long = 1.08, tall = 0.97 }, head = { lean = 9 }, house = { lean = -4 } },
  },
  win = { 1.3, loop = true,  -- the whole house dances
    { 0.3, toy = { tall = 0.92 }, house = { tilt = 9, up = 0.04 }, head = { tilt = -12, lean = -10 } },
    { 0.65, toy = { tall = 1.06 }, house = { tilt = 0, up = 0.16 }, head = { lean = -16 } },
    { 0.98, toy = { tall = 0.92 }, house = { tilt = -9, up = 0.04 }, head = { tilt = 12, lean = -10 } },
  },
  attack = { 1,  -- it moves forward, at 0.5, whoever stands there
    { 0.28, toy = { ahead = -0.2, long = 0.84, tall = 1.05 }, head = { lean = -28 }, house = { lean = -6 } },
    { 0.50, toy = { ahead = 0.45, long = 1.16, tall = 0.95 }, head = { lean = 34 }, house = { lean = 12 } },
    { 0.66, toy = { ahead = 0.35, long = 1.05 }, head = { lean = 18 }, house = { lean = -5 } },
  },
  skill = { 1.4,  -- there is room for everybody, at 0.5
    { 0.25, toy = { tall = 0.88 }, house = { grow = 0.92 }, head = { lean = 24 } },
    { 0.50, toy = { tall = 1.06 }, house = { grow = 1.3, up = 0.08 }, head = { lean = -18 } },
    { 0.66, house = { grow = 1.2, tilt = 4 }, head = { lean = -10, twist = 20 } },
    { 1.05, house = { grow = 1.22, tilt = -4 }, head = { lean = -10, twist = -20 } },
  },
  cast = { 1.4,  -- a bow, as far as the roof allows
    { 0.35, toy = { long = 1.06 }, head = { lean = 40 }, house = { lean = 9 } },
    { 0.75, head = { lean = 44 }, house = { lean = 10 } },
    { 1.1, head = { lean = -12 }, house = { lean = -4 } },
  },
}, {
  bind = { Bind_Bullet = { "head", {0, 1.02, 1.28} }, Bind_R_Weapon = { "head", {0, 1.02, 1.28} }, Bind_Wing = { "house", {0, 2.1, -0.42} } },
  outfits = {
    gable_thatch = {
      ["#6DB4D4"] = "#E6B455", ["#4A8DB0"] = "#B98534", ["#F4A6B5"] = "#A9D48A", ["#E0879B"] = "#83B266", ["#E0708A"] = "#E8907C",
    },
    -- With new tiles.
    gable_tiles = { ["#6DB4D4"] = "#D9573F", ["#4A8DB0"] = "#A83C2E", ["#F4A6B5"] = "#9DB4E0", ["#E0879B"] = "#7C94C8", ["#E0708A"] = "#6E7FC0" },
  },
})
