-- The Snuffer as a guest, 2.3 m: he has slept since the road ended. The lamp on his dish stays on, and he looks after it.
local figures, moves = use "figures", use "moves"

local gown, fold, brass, skin = "#8783A3", "#64607F", "#B98A2E", "#E3C6A8"

return figures.Make("snuffer_awake", {
  { "gown", "cone", {1.12, 1.86, 0.94}, {0, 0.96, 0}, gown },
  { "gown.hem", "cylinder", {1.10, 0.11, 0.92}, {0, 0.11, 0}, fold },
  { "gown.collar", "ball", {0.64, 0.24, 0.56}, {0, 1.19, 0.03}, fold },
  { "gown.button_1", "ball", {0.10, 0.10, 0.07}, {0, 0.96, 0.25}, brass },
  { "gown.button_2", "ball", {0.10, 0.10, 0.07}, {0, 0.72, 0.31}, brass },
  { "head", "ball", {0.68, 0.72, 0.64}, {0, 1.52, 0.06}, skin },
  { "head.nose", "ball", {0.15, 0.20, 0.18}, {0, 1.46, 0.39}, "#D3AE90" },
  { "head.eye_l", "ball", {0.09, 0.14, 0.06}, {-0.15, 1.58, 0.34}, "#2E2433" },
  { "head.eye_r", "ball", {0.09, 0.14, 0.06}, {0.15, 1.58, 0.34}, "#2E2433" },
  { "head.cheek_l", "ball", {0.13, 0.08, 0.05}, {-0.21, 1.44, 0.31}, "#E09A86" },
  { "head.cheek_r", "ball", {0.13, 0.08, 0.05}, {0.21, 1.44, 0.31}, "#E09A86" },
  { "head.band", "cylinder", {0.70, 0.14, 0.67}, {0, 1.78, 0.02}, "#FFF6E3", turn = {-8, 0, 0} },
  { "head.cap", "cone", {0.66, 0.58, 0.63}, {0, 2.08, -0.05}, "#3F4468", turn = {-16, 0, 0} },
  { "head.tip", "cone", {0.26, 0.58, 0.24}, {-0.22, 2.12, -0.18}, "#3F4468", turn = {0, 0, 118} },
  { "head.bobble", "ball", {0.20, 0.20, 0.20}, {-0.52, 1.95, -0.18}, "#FFF6E3" },
  { "arm_l", "capsule", {0.19, 0.66, 0.19}, {-0.42, 1.02, 0.18}, gown, turn = {-44, 0, -14} },
  { "arm_l.dish", "cylinder", {0.36, 0.05, 0.36}, {-0.51, 0.82, 0.46}, brass },
  { "arm_l.candle", "cylinder", {0.14, 0.30, 0.14}, {-0.51, 0.99, 0.46}, "#FFF6E3" },
  { "arm_l.flame", "ball", {0.14, 0.25, 0.14}, {-0.51, 1.26, 0.46}, "#FFC34D", glow = true },
  { "arm_r", "capsule", {0.19, 0.66, 0.19}, {0.43, 1.04, 0.18}, gown, turn = {-40, 0, 14} },
  { "arm_r.pole", "cylinder", {0.06, 1.70, 0.06}, {0.54, 0.98, 0.42}, "#6B5138" },
  { "arm_r.bell", "cone", {0.42, 0.44, 0.42}, {0.54, 1.98, 0.42}, brass },
  { "arm_r.rim", "cylinder", {0.44, 0.06, 0.44}, {0.54, 1.77, 0.42}, "#8F6A22" },
  { "leg_l", "ball", {0.28, 0.15, 0.42}, {-0.21, 0.08, 0.32}, "#8A3B4C" },
  { "leg_r", "ball", {0.28, 0.15, 0.42}, {0.21, 0.08, 0.32}, "#8A3B4C" },
}, moves.Steps({ legs = {"leg_l", "leg_r"}, arms = {"arm_l"}, head = "head" }, {
  time = 0.4, swing = 14, bounce = 0.05, rock = 6, lean = 6, thick = 0.45, heavy = 1.3,
}), {
  attack = { 0.8,  -- the bell comes down at 0.4
    { 0.22, toy = { lean = -8 }, arm_r = { lean = -26, up = 0.06 }, head = { lean = -6 } },
    { 0.40, toy = { lean = 12, ahead = 0.12 }, arm_r = { lean = 88, up = 0.12, ahead = 0.2 }, head = { lean = 10 } },
    { 0.52, toy = { lean = 9, ahead = 0.1 }, arm_r = { lean = 82, up = 0.12, ahead = 0.2 }, head = { lean = 8 } },
  },
  skill = { 1.4,  -- good night, at 0.7: the candle goes round
    { 0.40, toy = { lean = -5, tall = 1.04 }, arm_l = { lift = 30, up = 0.2 }, head = { lean = -14 } },
    { 0.70, toy = { lean = 9, twist = -12 }, arm_l = { lift = 44, up = 0.28, ahead = 0.1 }, head = { lean = 14 } },
    { 1.00, toy = { lean = 7, twist = 12 }, arm_l = { lift = 40, up = 0.24, ahead = 0.1 }, head = { lean = 10 } },
  },
  cast = { 1.6,  -- a yawn, out of habit
    { 0.45, head = { lean = -20, tall = 1.06 }, arm_l = { lift = 16, up = 0.1 }, toy = { tall = 1.04 } },
    { 0.90, head = { lean = -22, tall = 1.10 }, arm_l = { lift = 24, up = 0.2 }, toy = { tall = 1.05 } },
    { 1.25, head = { lean = 16 }, toy = { tall = 0.97 } },
  },
})
