-- Tall, tired and in slippers, 3.6 m. He only wants it to be dark, and the road is full of lamps.
local figures, moves = use "figures", use "moves"

local gown, fold, brass, skin = "#8783A3", "#64607F", "#B98A2E", "#C4B5A0"

return figures.Make("snuffer", {
  { "gown", "cone", {1.74, 3.20, 1.40}, {0, 1.62, 0}, gown },
  { "gown.hem", "cylinder", {1.70, 0.16, 1.38}, {0, 0.16, 0}, fold },
  { "gown.collar", "ball", {0.86, 0.34, 0.74}, {0, 2.22, 0.04}, fold },
  { "gown.button_1", "ball", {0.12, 0.12, 0.08}, {0, 1.86, 0.38}, brass },
  { "gown.button_2", "ball", {0.12, 0.12, 0.08}, {0, 1.50, 0.46}, brass },
  { "head", "ball", {0.82, 0.94, 0.78}, {0, 2.68, 0.14}, skin },
  { "head.nose", "ball", {0.18, 0.30, 0.24}, {0, 2.58, 0.54}, "#B39C86" },
  { "head.eye_l", "box", {0.22, 0.08, 0.06}, {-0.20, 2.76, 0.50}, "#FFE75E", turn = {0, 0, 8}, glow = true },
  { "head.eye_r", "box", {0.22, 0.08, 0.06}, {0.20, 2.76, 0.50}, "#FFE75E", turn = {0, 0, -8}, glow = true },
  { "head.bag_l", "ball", {0.24, 0.12, 0.08}, {-0.20, 2.65, 0.49}, gown },
  { "head.bag_r", "ball", {0.24, 0.12, 0.08}, {0.20, 2.65, 0.49}, gown },
  { "head.band", "cylinder", {0.90, 0.18, 0.86}, {0, 3.02, 0.08}, "#FFF6E3", turn = {-8, 0, 0} },
  { "head.cap", "cone", {0.86, 0.96, 0.82}, {0, 3.46, -0.04}, "#3F4468", turn = {-16, 0, 0} },
  { "head.tip", "cone", {0.36, 0.94, 0.34}, {0.34, 3.52, -0.26}, "#3F4468", turn = {0, 0, -118} },
  { "head.bobble", "ball", {0.26, 0.26, 0.26}, {0.82, 3.24, -0.26}, "#FFF6E3" },
  { "arm_l", "capsule", {0.28, 1.10, 0.28}, {-0.70, 1.84, 0.20}, gown, turn = {-30, 0, -12} },
  { "arm_l.dish", "cylinder", {0.50, 0.07, 0.50}, {-0.84, 1.34, 0.62}, brass },
  { "arm_l.candle", "cylinder", {0.18, 0.42, 0.18}, {-0.84, 1.58, 0.62}, "#EFE3C8" },
  { "arm_l.wick", "capsule", {0.04, 0.14, 0.04}, {-0.84, 1.84, 0.62}, "#2E2433" },
  { "arm_r", "capsule", {0.28, 1.10, 0.28}, {0.72, 1.86, 0.24}, gown, turn = {-40, 0, 12} },
  { "arm_r.pole", "cylinder", {0.09, 3.00, 0.09}, {0.90, 1.86, 0.66}, "#6B5138" },
  { "arm_r.bell", "cone", {0.70, 0.78, 0.70}, {0.90, 3.56, 0.66}, brass },
  { "arm_r.rim", "cylinder", {0.74, 0.08, 0.74}, {0.90, 3.20, 0.66}, "#8F6A22" },
  { "leg_l", "ball", {0.42, 0.22, 0.66}, {-0.34, 0.11, 0.40}, "#8A3B4C" },
  { "leg_r", "ball", {0.42, 0.22, 0.66}, {0.34, 0.11, 0.40}, "#8A3B4C" },
}, moves.Steps({ legs = {"leg_l", "leg_r"}, arms = {"arm_l"}, head = "head" }, {
  time = 0.5, swing = 14, bounce = 0.05, rock = 5, lean = 6, thick = 0.7, heavy = 1.9,
}), {
  attack = { 0.9,  -- the bell comes down at 0.5
    { 0.28, toy = { lean = -8 }, arm_r = { lean = -26, up = 0.1 }, head = { lean = -6 } },
    { 0.50, toy = { lean = 14, ahead = 0.2 }, arm_r = { lean = 92, up = 0.2, ahead = 0.3 }, head = { lean = 10 } },
    { 0.62, toy = { lean = 11, ahead = 0.18 }, arm_r = { lean = 86, up = 0.2, ahead = 0.3 }, head = { lean = 8 } },
  },
  skill = { 1.4,  -- hush, at 0.7
    { 0.40, toy = { lean = -6, tall = 1.04 }, arm_l = { lift = 26, up = 0.3 }, arm_r = { up = 0.4 }, head = { lean = -14 } },
    { 0.70, toy = { lean = 10 }, arm_l = { lift = 40, up = 0.4 }, arm_r = { up = -0.1 }, head = { lean = 16 } },
    { 1.00, toy = { lean = 8 }, arm_l = { lift = 36, up = 0.36 }, head = { lean = 12 } },
  },
  cast = { 1.8,  -- he yawns
    { 0.5, head = { lean = -22, tall = 1.06 }, arm_l = { lift = 20, up = 0.2 }, toy = { tall = 1.04 } },
    { 1.0, head = { lean = -24, tall = 1.10 }, arm_l = { lift = 30, up = 0.35 }, toy = { tall = 1.05 } },
    { 1.4, head = { lean = 20 }, toy = { tall = 0.97 } },
  },
}, {
  bind = {
    Bind_Hit = { "toy", {0, 1.5, 0.8} }, Bind_Head_Up = { "toy", {0, 4.0, 0}, 1.5 }, Base_Root = { "ground", {0, 0, 0}, 1.6 },
  },
})
